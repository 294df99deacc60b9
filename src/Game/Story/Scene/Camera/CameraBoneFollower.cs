namespace Lumora.Story;

/// <summary>Names what an episode's camera follows. Its scale is the width of the view: 0.5 zooms in twice.</summary>
public sealed class CameraBoneFollower : Component
{
    [Stored] private Transform? _followTransform;

    public Transform? FollowTransform => _followTransform;
}
