namespace Lumora.Story;

/// <summary>Something that opens to the size that it has in its template, and closes to nothing. It begins closed.</summary>
public sealed class PortalAnimation_23_3 : BaseEpisodeEvent<PortalAnimation_23_3.PortalExecutionState>
{
    public enum PortalAction { Open = 1, Close = 2, Reset = 3 }

    public sealed class PortalExecutionState : EpisodeExecutionState
    {
        [Stored] private PortalAction _action;

        public PortalAction Action => _action;
    }

    private const float Duration = 1;

    private static readonly Vector3 Closed = Vector3.UnitZ;

    private Vector3 _portalInitialScale;
    private Tween? _portalTween;

    public void PlayPortalAnimation(bool open)
    {
        _portalTween?.Kill();
        _portalTween = Transform.ScaleTo(open ? _portalInitialScale : Closed, Duration).With(Eases.OutCubic);
    }

    // The start would be too late, because a slice may open the portal before its first frame.
    protected override void OnWake()
    {
        base.OnWake();
        (_portalInitialScale, Transform.LocalScale) = (Transform.LocalScale, Closed);
    }

    protected override void Execute(PortalExecutionState entry)
    {
        if (entry.Action != PortalAction.Reset)
        {
            PlayPortalAnimation(entry.Action == PortalAction.Open);
            return;
        }
        _portalTween?.Kill();
        Transform.LocalScale = Closed;
    }
}
