namespace Lumora.Story;

/// <summary>The contact list of the phone. It fills the screen and begins under the phone's head.</summary>
public sealed class PhoneListView : LockableVerticalListView
{
    public const string LockGroup = "Messenger";

    [Stored] private Transform _upperEdge = null!;

    /// <summary>Where the container stood in the last frame if the list was not scrolled.</summary>
    private float _start;

    /// <summary>Whether the player can scroll the list. Off while a lesson points at a row.</summary>
    public bool CanScroll { get; set; } = true;

    public override void OnScroll(Vector2 scrollDelta)
    {
        if (CanScroll)
            base.OnScroll(scrollDelta);
    }

    public override void Clear()
    {
        base.Clear();
        _start = 0;
    }

    protected override void OnWake()
    {
        base.OnWake();
        RegisterLockGroup(LockGroup);
    }

    protected override void OnLateUpdate()
    {
        if (Count > 0)
        {
            // The phone's head moves with the window's edge and the screen's notch, and the rows go along.
            TopIndent = Position.Y + HalfLength - _upperEdge.Position.Y;
            Container.SetLocalPositionY(Container.LocalPosition.Y + ContainerMinPosition - _start);
            _start = ContainerMinPosition;
        }
        if (!CanScroll)
            StopScrolling();
        base.OnLateUpdate();
    }
}
