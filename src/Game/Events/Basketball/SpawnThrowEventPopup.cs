using Lumora.Merge;

namespace Lumora.Events;

public enum SpawnThrowEventPopupState { Start, InProgress, End }

public sealed class SpawnThrowEventPopupViewParam : ViewParam
{
    public SpawnThrowEventPopupState State;
}

/// <summary>Shows the start of the basketball event, the player's progress in it, or its result. Each event brings its own content.</summary>
public sealed class SpawnThrowEventPopup : Popup<SpawnThrowEventPopupViewParam>
{
    [Stored] private AnimationsSet _animationsSet = null!;

    private SpawnThrowEventPopupContent? _content;

    public SpawnThrowEventPopupState PopupState => _content!.PopupState;
    public override BaseButton? BackButton => _content?.BackButton;
    /// <summary>The button that leads on from the event's start or result. Null while the popup shows the player's progress.</summary>
    public BaseButton? Button => _content?.Button;

    public override void BackPressed() => Close(Type);

    protected override async Task OnCreateAsync() => _content = await SpawnThrowEventManager.CurrentContent.GetPopupContent(Transform);

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _content!.OnOpenStart(ViewParam);
        _animationsSet.Add(_content.Animation);
        _animationsSet.Hide();
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        _content!.OnOpenComplete();
        _content.BackClick += Close;
        _content.BeginClicked += OnBeginButtonClicked;
        SpawnThrowEventManager.EventFinished += CloseUnlessLast;
        // The event may have ended while the popup opened.
        if (!SpawnThrowEventManager.IsRunning)
            OpenAnimationCompleted += CloseUnlessLast;
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        SpawnThrowEventManager.EventFinished -= CloseUnlessLast;
        _content!.BackClick -= Close;
        _content.BeginClicked -= OnBeginButtonClicked;
        _content.OnCloseStart();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _animationsSet.Clear();
        _content!.Object.Destroy();
        _content = null;
    }

    private void OnBeginButtonClicked()
    {
        Close();
        TransitionManager.OpenPageBehindFade<MergePage>();
    }

    private void CloseUnlessLast()
    {
        if (PopupState != SpawnThrowEventPopupState.End)
            Close();
    }
}
