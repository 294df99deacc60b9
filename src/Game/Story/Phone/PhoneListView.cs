namespace Lumora.Story;

/// <summary>The contact list of the phone. It fills the screen and begins under the phone's head.</summary>
public sealed class PhoneListView : LockableVerticalListView
{
    public const string LockGroup = "Messenger";

    [Stored] private Transform _upperEdge = null!;

    /// <summary>Whether the player can scroll the list. Off while a lesson points at a row.</summary>
    public bool CanScroll { get; set; } = true;

    public override void OnScroll(Vector2 scrollDelta)
    {
        if (CanScroll)
            base.OnScroll(scrollDelta);
    }

    protected override void OnWake()
    {
        base.OnWake();
        RegisterLockGroup(LockGroup);
    }

    protected override void OnLateUpdate()
    {
        // The phone's head moves with the screen's notch.
        var indent = Position.Y + HalfLength - _upperEdge.Position.Y;
        if (MathF.Abs(indent - TopIndent) > 0.01f)
        {
            Container.SetLocalPositionY(Container.LocalPosition.Y + TopIndent - indent);
            TopIndent = indent;
        }
        if (!CanScroll)
            StopScrolling();
        base.OnLateUpdate();
    }
}
