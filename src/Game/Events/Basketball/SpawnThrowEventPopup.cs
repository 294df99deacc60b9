using Lumora.Merge;

namespace Lumora.Events;

public enum SpawnThrowEventPopupState { Start, InProgress, End }

public sealed class SpawnThrowEventPopupViewParam : ViewParam
{
    public SpawnThrowEventPopupState State;
}

/// <summary>The start of the basketball event, how far she has come, and its end. Each event brings its own look.</summary>
public sealed class SpawnThrowEventPopup : Popup<SpawnThrowEventPopupViewParam>
{
    [Stored] private AnimationsSet _animationsSet = null!;

    private SpawnThrowEventPopupContent? _content;

    public SpawnThrowEventPopupState PopupState => _content!.PopupState;
    public override BaseButton? BackButton => _content?.BackButton;
    /// <summary>What it wants her to tap, if anything.</summary>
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
        // Its time may have run out while it came.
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
