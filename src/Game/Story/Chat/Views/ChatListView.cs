namespace Lumora.Story;

/// <summary>
/// The messages of a chat. The list covers the whole screen, and the messages rest between the phone's head and "Tap to continue" or the answers.
/// </summary>
public sealed class ChatListView : VerticalListView
{
    private const float SlideWay = 8, MoveTime = 0.3f;

    [Stored] private Transform _upperEdge = null!, _lowerEdge = null!;

    private Tween? _showTween;

    public Task SmoothAdd(ListElement element, bool fromLeft)
    {
        Fit(answers: 0);
        Add(element);
        element.Transform.SetLocalPositionX(fromLeft ? -SlideWay : SlideWay);
        return Task.WhenAll(element.Transform.MoveLocalXTo(0, MoveTime).With(Eases.OutBack).Ended(Alive), DoShow(Count - 1, AnchorPosition.Center));
    }

    /// <summary>Moves the messages out of the way of so many answers, until the next message is added.</summary>
    public Task MakeRoom(int answers)
    {
        Fit(answers);
        return DoShow(Count - 1, AnchorPosition.Center);
    }

    public Task DoShow(int index, AnchorPosition anchorPosition)
    {
        if ((uint)index >= (uint)Count)
            return Task.CompletedTask;
        StopScrolling();
        _showTween?.Kill();
        _showTween = Container.MoveLocalTo(ContainerPositionFor(index, anchorPosition), MoveTime).With(Eases.InOutSine);
        return _showTween.Ended(Alive);
    }

    public override void Clear()
    {
        _showTween?.Kill();
        base.Clear();
    }

    protected override void OnEnable() => ScreenUtility.ResolutionChanged += OnResolutionChanged;
    protected override void OnDisable() => ScreenUtility.ResolutionChanged -= OnResolutionChanged;

    private void Fit(int answers)
    {
        TopIndent = HalfLength - (_upperEdge.Position.Y - Position.Y);
        BottomIndent = HalfLength + (_lowerEdge.Position.Y - Position.Y) + answers * ChatAnswersPanel.Step;
    }

    private void OnResolutionChanged(ScreenResolution resolution)
    {
        _showTween?.Kill();
        // By itself the list's box would take its new size only in the next frame.
        Get<BoxCollider2DScaler>()!.UpdateSize();
        Show(Count - 1, AnchorPosition.Center);
    }
}
