using Lumora.Data;
using Lumora.Heroine;
using Lumora.Online;

namespace Lumora.Story;

/// <summary>
/// A choice in an episode: an intro, two or three options, and the answer to the one that the player picks. Subclasses decide what the scene plays.
/// </summary>
public abstract class BaseChoiceStage<TScene> : BaseStage<ChoiceStageViewModel> where TScene : BaseEpisodeScene
{
    private const int PaidOption = 2;
    private const float PauseAfterFailure = 1;

    private readonly EpisodeChoiceAnalyticsHelper _analytics;
    /// <summary>The options that are still on offer.</summary>
    private readonly List<ChoiceStageItemViewModel> _items;
    private bool _awaitsPick;
    /// <summary>Whether the player's pick has coloured a segment of the progress bar, which is taken back once at most.</summary>
    private bool _hasSegment;

    protected BaseChoiceStage(EpisodeConfig episode, ChoiceStageViewModel data, int index) : base(episode, data)
    {
        Index = index;
        _analytics = new(episode, data, index);
        _items = [.. data.Items];
        foreach (var (position, item) in _items.Index())
        {
            item.SetAds(position == PaidOption, RewardAdsPlacement.epic_choise_click, position);
            item.Select += () => OnPicked(position);
        }
    }

    /// <summary>The number of outfit and choice stages that come before this one in the episode.</summary>
    public int Index { get; }
    public override bool IsInProgressBar => true;

    protected ChoicesPage? ChoicesPage { get; private set; }
    protected TScene? Scene => Episode.SceneAs<TScene>();
    /// <summary>
    /// How long the options stay after the verdict on the player's pick, in seconds of the game's time. With 0 they are not hidden.
    /// </summary>
    protected virtual float HidePanelDelay => 1;

    /// <summary>The options that the configuration has not withdrawn. It counts an episode's choices from 0.</summary>
    private ChoiceStageItemViewModel[] VisibleItems =>
        [.. _items.Where(item => !ChoicesReplacementConfig.IsChoiceRestricted(Episode.Id, Index - 1, item.Index))];

    public override void Start() => Follow(Open());
    public override void PreRestart(bool save) => TakeBackPick();
    public override void Rollback() => TakeBackPick();
    public override void Exit() => EpisodeAnalytics.ChoiceFailed();
    public override void Unload() => _analytics.OnUnload();

    public override async Task Restart(bool save)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        EpisodeAnalytics.ChoiceStarted(Episode, Index);
        await Offer(ChoicesPage!.ShowChoices);
    }

    protected virtual async Task LoadSceneAndOpenPage()
    {
        var run = Episode.WhileLoaded;
        await Episode.SceneLoader!.Load(withInit: true).WaitAsync(run);
        await Page.OpenAsync<ChoicesPage>(new ChoicesPage.ChoicesPageParam()).WaitAsync(run);
        ChoicesPage = BasePage.GetPage<ChoicesPage>();
        Fade.Hide(0.5f).Forget();
    }

    protected virtual Task IntroAnimation() => Task.CompletedTask;

    /// <summary>Plays the answer to the option that the player has picked, and then completes or fails the stage.</summary>
    /// <param name="index">The option's position among all options of the stage.</param>
    protected virtual async Task OnSelect(int index)
    {
        var hasReacted = false;
        _analytics.OnChoiceStart(index);
        AllowFastForward(true);
        EpisodeAnalytics.ChoiceSelected(Episode, Index, index, Data.Items[index]);
        PreAnimation(index);
        using (new BlockerScope(LayerHelper.MessageBox, true))
            await Animation(index, React).WaitAsync(Episode.WhileLoaded);
        React();
        _analytics.OnChoiceComplete(index);
        if (ConstantsConfig.IsEpisodesAdsRewardsFreeReuseEnabled)
            Data.Items[index].IsAds = false;
        PostAnimation(index);

        // Several figures may call out the reaction, or none.
        void React()
        {
            if (hasReacted)
                return;
            hasReacted = true;
            MidAnimation(index);
        }
    }

    protected virtual void PreAnimation(int index) => ChoicesPage!.LockInputAnimated();

    protected virtual async Task Animation(int index, Action reaction)
    {
        await Wait.Seconds(1, Episode.WhileLoaded);
        reaction();
        await Wait.Seconds(1, Episode.WhileLoaded);
    }

    /// <summary>Shows the verdict on the option that the player has picked.</summary>
    protected virtual void MidAnimation(int index)
    {
        var (page, item) = (ChoicesPage!, Data.Items[index]);
        page.ShowMark(Array.IndexOf(VisibleItems, item));
        if (item.IsCorrect)
            page.MakeProgressGreen();
        else
            page.MakeProgressRed();
        _hasSegment = true;
        if (HidePanelDelay > 0)
            page.DoHideChoices(HidePanelDelay).Forget();
    }

    protected virtual void PostAnimation(int index)
    {
        var item = Data.Items[index];
        if (item.IsCorrect)
        {
            OnComplete();
            return;
        }
        if (GameConfig.GameSettings.RemoveWrongChoices)
            _items.Remove(item);
        OnFailed();
    }

    protected override void OnComplete()
    {
        EpisodeAnalytics.ChoiceCompleted();
        base.OnComplete();
    }

    protected override void OnFailed() => FailAfterPause().Forget();

    protected void AllowFastForward(bool isAllowed) => Episode.SceneAs<BaseEpisodeScene>()?.SetTimeScaleAllowed(isAllowed);

    private async Task Open()
    {
        EpisodeAnalytics.ChoiceStarted(Episode, Index);
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        await LoadSceneAndOpenPage();
        _analytics.OnTransitionToStage();
        AllowFastForward(true);
        await IntroAnimation().WaitAsync(Episode.WhileLoaded);
        _analytics.OnTransitionCompleted();
        AllowFastForward(false);
        await Offer(ChoicesPage!.ShowChoicesAndBar);
        _analytics.OnChoiceShowed();
    }

    private async Task Offer(Func<ChoiceStageItemViewModel[], Task> show)
    {
        if (VisibleItems is not [_, ..] items)
        {
            Log.Error($"Choice {Index} of {Episode.Id} has no option left to offer");
            OnComplete();
            return;
        }
        _awaitsPick = true;
        await show(items).WaitAsync(Episode.WhileLoaded);
    }

    private void OnPicked(int index)
    {
        // Two fingers can lift in one frame, and each would pick an option.
        if (!_awaitsPick)
            return;
        _awaitsPick = false;
        Follow(OnSelect(index));
    }

    private async Task FailAfterPause()
    {
        EpisodeAnalytics.ChoiceFailed();
        AllowFastForward(false);
        using (new BlockerScope(LayerHelper.MessageBox, true))
            await Wait.Seconds(PauseAfterFailure, Episode.WhileLoaded);
        base.OnFailed();
    }

    private void TakeBackPick()
    {
        if (_hasSegment)
            ChoicesPage!.ResetCurrentStage();
        _hasSegment = false;
    }
}
