namespace Lumora.Story;

/// <summary>Names the object that an episode's camera follows. The object's scale is the width of the view: 0.5 zooms in twice.</summary>
public sealed class CameraBoneFollower : Component
{
    /// <summary>
    /// How much wider the view of a low screen is, and how much further down it lies. The figures' feet would be behind the options otherwise.
    /// </summary>
    private const float TabletWidth = 1.12f, TabletDrop = 1.4f;

    [Stored] private Transform? _followTransform;

    public Transform? FollowTransform => _followTransform;

    /// <summary>The place and zoom that the camera should have now. Null when it has nothing to follow.</summary>
    public (Vector2 Place, float Zoom)? View
    {
        get
        {
            if (_followTransform == null)
                return null;
            var scale = _followTransform.LocalScale.X * float.Lerp(1, TabletWidth, LowScreen.Share);
            return (_followTransform.Position.AsVector2() - new Vector2(0, TabletDrop * LowScreen.Share * scale), scale > 0 ? 1 / scale : 0);
        }
    }

    /// <summary>Moves the scene's camera to the present view, and with it the layers that shift.</summary>
    public void Lead(BaseEpisodeScene scene)
    {
        if (View is not { } view)
            return;
        scene.Move(view.Place);
        if (view.Zoom <= 0)
            return;
        scene.CameraController.SetZoomFactor(view.Zoom);
        EpisodeRewindOverlay.SetImageScale(1 / view.Zoom);
    }
}
