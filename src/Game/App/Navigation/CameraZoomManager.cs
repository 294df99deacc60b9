namespace Lumora;

/// <summary>Moves the camera that shows the house, Nola and the stories. A new move does not stop an earlier one, and a cancelled one leaves the
/// camera where it is.</summary>
public static class CameraZoomManager
{
    public const float SceneCompleteZoom = 0.55f;

    private static FlatCamera Interactive => CameraOf(LayerHelper.Interactive);

    public static Task DoZoomInBeforeStory() => Move(1.5f, Eases.InQuad, 3, Eases.InQuad, 1, Game.Running);
    /// <summary>Zooms in on Nola, with the camera moved sideways to <paramref name="x"/>, in units of the world.</summary>
    public static Task DoZoomInGirl(float duration, CancellationToken token, float x = 0) => Glide(1.75f, 5, duration, token, x);
    public static Task DoZoomOutGirl(float duration, CancellationToken token) => Glide(1, 0, duration, token);
    /// <param name="token">Stops the move when it is cancelled. The default lasts as long as the game.</param>
    public static Task DoZoomInWithYPosition(float zoom, float yPosition, float duration, CancellationToken? token = null) =>
        Move(zoom, Eases.InOutCubic, yPosition, Eases.InOutCubic, duration, token ?? Game.Running);

    /// <summary>Zooms out when a story has been completed, and moves the camera down from wherever it stands.</summary>
    /// <param name="scale">A factor for the final zoom.</param>
    /// <param name="rise">How much less far down the camera moves, in units of the world.</param>
    /// <param name="x">Where the camera moves sideways, for sets that end beside it. If it is null, the camera keeps its place.</param>
    public static Task DoZoomSceneComplete(float duration, float scale = 1, float rise = 0, float? x = null) =>
        Move(SceneCompleteZoom * scale, Eases.InOutSine, Interactive.Transform.LocalPosition.Y - 7 + rise, Eases.OutCubic, duration, Game.Running, x);

    public static void ResetCamera(int layer) => Place(CameraOf(layer), 1, Vector3.Zero);

    public static void CopyZoom(int fromLayer, int toLayer)
    {
        var from = CameraOf(fromLayer);
        Place(CameraOf(toLayer), from.ZoomFactor, from.Transform.LocalPosition);
    }

    private static FlatCamera CameraOf(int layer) =>
        CameraManager.GetFlatCamera(layer, true) ?? throw new InvalidOperationException($"Layer {layer} has no camera");

    private static void Place(FlatCamera camera, float zoom, Vector3 position)
    {
        camera.ZoomFactor = zoom;
        camera.Transform.LocalPosition = position;
    }

    private static Task Glide(float zoom, float y, float duration, CancellationToken token, float x = 0) =>
        Move(zoom, Eases.InOutCubic, y, Eases.InOutCubic, duration, token, x);

    // If x is null, the camera keeps its place sideways, because an episode may end far from where it began.
    private static async Task Move(float zoom, Ease zoomEase, float y, Ease yEase, float duration, CancellationToken token, float? x = null)
    {
        var camera = Interactive;
        var move = new Sequence()
            .Join(camera.DoZoomFactor(zoom, duration).With(zoomEase))
            .Join(camera.Transform.MoveLocalYTo(y, duration).With(yEase));
        if (x is { } side)
            move.Join(camera.Transform.MoveLocalXTo(side, duration).With(zoomEase));
        move.EndWith(camera);
        try
        {
            await move.Ended(token);
        }
        catch (OperationCanceledException)
        {
            move.Kill();
            throw;
        }
    }
}
