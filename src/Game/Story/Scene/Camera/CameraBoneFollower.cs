namespace Lumora.Story;

/// <summary>Names the object that an episode's camera follows. The object's scale is the width of the view: 0.5 zooms in twice.</summary>
public sealed class CameraBoneFollower : Component
{
    /// <summary>The factor by which the view is wider on a low screen, where the options would cover the figures' feet otherwise.</summary>
    private const float TabletWidth = 1.12f;
    /// <summary>How much further down the view lies on a low screen, in units, so that the options do not cover the figures' feet.</summary>
    private const float TabletDrop = 1.4f;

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
