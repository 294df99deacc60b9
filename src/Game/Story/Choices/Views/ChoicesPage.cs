namespace Lumora.Story;

/// <summary>The page over an episode's scene, with the options below and the progress above. The stages tell it what to show.</summary>
public sealed class ChoicesPage : Page<ChoicesPage.ChoicesPageParam>
{
    public sealed class ChoicesPageParam : ViewParam
    {
        /// <summary>The options that are shown while the page opens.</summary>
        public ChoiceStageItemViewModel[] Items { get; init; } = [];
    }

    [Stored] private ChoicesPanelView _choicesPanel = null!;
    [Stored] private ChoicesProgressBar _choicesProgress = null!;

    private bool _isChoicesShowed;
    private int _stagesAmount;
    private Tween? _hideDelay;

    /// <summary>Raised when options have come or have changed.</summary>
    public event Action? BarShowed;

    public ChoicesPanelView ChoicesPanel => _choicesPanel;
    public ChoicesProgressBar Progress => _choicesProgress;

    public Task ShowChoicesAndBar(ChoiceStageItemViewModel[] items)
    {
        Sounds.UI.base_icone_open.PlaySound();
        return Task.WhenAll(ShowChoices(items), _choicesProgress.DoShow());
    }

    /// <summary>Shows options. Earlier ones that wait to be hidden go at once, and the new ones follow them.</summary>
    public async Task ShowChoices(ChoiceStageItemViewModel[] items)
    {
        _hideDelay?.Kill();
        var isChange = _isChoicesShowed;
        _isChoicesShowed = true;
        await (isChange ? _choicesPanel.Change(items) : _choicesPanel.Show(items));
        BarShowed.Raise();
    }

    /// <param name="delay">The seconds of the game's time until the options go, however fast the episode runs.</param>
    public async Task DoHideChoices(float delay)
    {
        if (!_isChoicesShowed)
            return;
        _hideDelay?.Kill();
        await (_hideDelay = Tween.Progress(static _ => { }, delay).EndWith(this)).Ended(Alive);
        if (!_isChoicesShowed)
            return;
        Sounds.UI.base_icone_close.PlaySound();
        _isChoicesShowed = false;
        await _choicesPanel.DoHide();
    }

    public void LockInputAnimated() => _choicesPanel.LockInputAnimated();
    /// <param name="index">The option's position among the buttons on show.</param>
    public void ShowMark(int index) => _choicesPanel.ShowMark(index);
    public void MakeProgressGreen() => _choicesProgress.MakeGreen();
    public void MakeProgressRed() => _choicesProgress.MakeRed();

    /// <summary>Takes back the player's last pick. The options still count as shown, so the replay changes them in place.</summary>
    public void ResetCurrentStage()
    {
        _choicesProgress.UndoLast();
        _choicesPanel.ResetCurrent();
    }

    public void ForceHide()
    {
        _isChoicesShowed = false;
        _choicesPanel.Hide();
        _choicesProgress.Hide();
    }

    public void Restart()
    {
        ForceHide();
        _choicesProgress.Init(_stagesAmount, 0);
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        var episode = StoryManager.CurrentStory;
        _stagesAmount = episode?.TotalStages ?? 0;
        _choicesProgress.Init(_stagesAmount, episode?.StartStageIndex ?? 0);
        ForceHide();
        MainTopBar.Instance?.DoShow().Forget();
    }

    // The page lifts no curtain, because the stage does that.
    protected override Task DoShow(View? previousView) =>
        ViewParam.Items is [_, ..] items ? Task.WhenAll(ShowChoices(items), _choicesProgress.DoShow()) : Task.CompletedTask;

    protected override async Task DoHide(View? nextView)
    {
        await Task.WhenAll(_choicesProgress.DoHide(), _choicesPanel.DoHide());
        await base.DoHide(nextView);
    }
}
