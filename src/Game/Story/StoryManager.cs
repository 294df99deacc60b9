using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;

namespace Lumora.Story;

/// <summary>Runs a story from the splash to the way home, and knows which story each person tells next.</summary>
public static class StoryManager
{
    private const float CurtainTime = 0.5f;

    private static readonly List<EpisodeConfig> Stack = [];
    private static MissionRewardData? _missionReward;
    private static bool _isLoading, _isLeaving;

    /// <summary>Raised when a story has been loaded and has started.</summary>
    public static event Action<EpisodeConfig>? RunStarted;
    /// <summary>
    /// Raised when a run is over or has never begun, before the way home, with the story and whether the player has chosen to leave.
    /// </summary>
    public static event Action<EpisodeConfig, bool>? Left;
    /// <summary>Raised at the end of a story in place of the usual way to the house. Its handlers are removed then.</summary>
    public static event Action? CustomTransitionToMainMenu;

    /// <summary>The story that was last asked for, from its loading until the way home.</summary>
    public static EpisodeConfig? Story
    {
        get;
        private set
        {
            field?.Completed -= OnStoryComplete;
            field?.Failed -= OnStoryFailed;
            field = value;
            field?.Completed += OnStoryComplete;
            field?.Failed += OnStoryFailed;
        }
    }

    /// <summary>The last of the stories that have started and are not unloaded.</summary>
    public static EpisodeConfig? CurrentStory => Stack.LastOrDefault();
    public static bool IsRunning => Stack.Count > 0;

    /// <summary>The number of failed stages that were played again in this run.</summary>
    public static int UseSaveHerCount { get; private set; }
    /// <summary>
    /// Whether the player can leave a story. Off while a lesson leads through one: there is no way home, and no Cancel when loading fails.
    /// </summary>
    public static bool IsExitAllowed { get; set; } = true;
    /// <summary>Whether the completion is celebrated even when it pays nothing.</summary>
    public static bool ForceShowReward { get; set; }
    public static float ChoicesTimeScale { get; private set; } = 1;

    /// <summary>Loads and starts a story, unless another one is still loading.</summary>
    /// <param name="sliceIndex">The slice to play. -1 for the whole story.</param>
    public static void RunStory(EpisodeConfig story, int sliceIndex)
    {
        if (_isLoading)
            Log.Warning($"[StoryManager] {story.Id} is refused: {Story?.Id} is loading");
        else
            Run(story, sliceIndex).Forget();
    }

    public static void StartNextStory(Person person)
    {
        if (FindNextEpisode(person) is { } story)
            RunStory(story, -1);
        else
            Log.Error("Next story not found!");
    }

    /// <summary>The person's story that the player has begun, or else the first that is not completed.</summary>
    public static EpisodeConfig? FindNextEpisode(Person person)
    {
        if (person.Config()?.Episodes is not { } episodes)
            return null;
        // Merely asking how far a story is makes an entry in the save, so an entry alone says nothing.
        return NarrativeDataManager.FindNextEpisode(person) is { } saved
            && (saved.IsPurchased || saved.PurchasedSlices.Count > 0 || saved.CompletedSlices.Count > 0)
            && episodes.Find(episode => episode.Id == saved.Id) is { } begun
                ? begun
                : episodes.Find(static episode => !episode.IsFinishedOnce);
    }

    public static EpisodeConfig? FindAdditionalStoryById(string id) => EpisodeStorage.AdditionalStories.FirstOrDefault(story => story.Id == id);

    /// <summary>
    /// Leaves the running story because the player has chosen to. Only rewards with <see cref="BaseStoryReward.KeepOnExit"/> are kept.
    /// </summary>
    public static void ExitFromEpisode()
    {
        if (!IsRunning || !IsExitAllowed)
            return;
        DataFolder.WriteTogether();
        LevelRewards.Current?.ResetForExit();
        LevelRewards.Apply(Story is { IsFinishedOnce: true });
        TransitionToMainMenu(byUser: true);
    }

    public static void TransitionToMainMenu(bool byUser) => GoHome(byUser).Forget();

    /// <summary>Sets the speed at which the choices of episodes are played, from 0.5 to 3. Other values are ignored.</summary>
    public static void SetTimeScale(float timeScale)
    {
        if (timeScale is >= 0.5f and <= 3)
            ChoicesTimeScale = timeScale;
    }

    /// <summary>
    /// Sets the reward of the mission to which the story belongs. It is paid in place of the story's own, and forgotten on the way home.
    /// </summary>
    public static void SetMissionReward(MissionRewardData? rewardData) => _missionReward = rewardData;

    /// <summary>Whether any story is left that costs stars.</summary>
    public static bool HasEpisodesForStars => EpisodeStorage.EpisodeList.Any(static story => !story.IsFinishedOnce && story.Slices.Any(static slice => slice.RequiredStars > 0));

    /// <summary>Whether the player has completed the story with all its slices.</summary>
    public static bool IsStoryCompleted(this EpisodeConfig story) => NarrativeDataManager.IsStoryCompleted(story.Id);
    public static bool IsStoryPurchased(this EpisodeConfig story) => NarrativeDataManager.IsStoryPurchased(story.Id);
    public static bool IsChoicesRewardCollected(this EpisodeConfig story) => NarrativeDataManager.IsChoicesRewardCollected(story.Id);
    public static (int Viewed, int Total) GetChoicesProgress(this EpisodeConfig story) => NarrativeDataManager.GetChoicesProgress(story);
    public static void OnChoicesRewardCollected(string id) => NarrativeDataManager.OnChoicesRewardCollected(id);

    internal static void PushStory(EpisodeConfig story)
    {
        Stack.Remove(story);
        Stack.Add(story);
    }

    internal static void PopStory(EpisodeConfig story) => Stack.Remove(story);

    private static async Task Run(EpisodeConfig story, int sliceIndex)
    {
        SkinModificationBuilder.ResetCurrent();
        LevelRewards.Clear();
        LevelCounter.ResetSubStory();
        SetTimeScale(GameConfig.GameSettings.EpisodeTimeScale);
        // The second cartoon follows the first without a curtain, and the first stays on screen until then.
        var handsOver = !ConstantsConfig.IsDefaultFlow && story == EpisodeStorage.IntroCartoonStory2;
        var previous = handsOver ? Story : null;
        Story = story;

        if (!await Load(story, withCurtain: !handsOver))
        {
            previous?.UnloadStory(byUser: false);
            (Story, _missionReward) = (null, null);
            Left.Raise(story, false);
            await ReturnToMainPage();
            return;
        }

        UseSaveHerCount = 0;
        SleepTimeoutUtils.DisableSleep();
        try
        {
            story.Init(sliceIndex);
        }
        catch (Exception e)
        {
            // Nothing would lead out of a story that cannot be built.
            Log.Exception(e);
            previous?.UnloadStory(byUser: false);
            TransitionToMainMenu(byUser: false);
            return;
        }
        previous?.UnloadStory(byUser: false);
        RunStarted.Raise(story);
    }

    /// <summary>Loads a story behind a loading screen, which stays up until the first stage takes it away.</summary>
    private static async Task<bool> Load(EpisodeConfig story, bool withCurtain)
    {
        _isLoading = true;
        BlockerManager.Show(LayerHelper.Popup);
        try
        {
            if (withCurtain)
            {
                var curtain = Fade.Show(CurtainTime, showProgress: true, story.SplashId);
                await Task.WhenAll(curtain, StorySceneLoader.PrepareSceneOf(story, curtain));
            }
            return await story.Preload();
        }
        finally
        {
            _isLoading = false;
            BlockerManager.Hide();
        }
    }

    private static Task ReturnToMainPage()
    {
        CustomTransitionToMainMenu = null;
        TransitionManager.OpenPage<MainPage>();
        // The page may have been open all along, and then it lifts no curtain. While another story is loading, the curtain belongs to that story.
        return _isLoading ? Task.CompletedTask : Fade.Hide(CurtainTime);
    }

    private static void OnStoryComplete()
    {
        var story = Story!;
        DataFolder.WriteTogether();
        ExitToHomeDebug.Step(1);
        NarrativeDataManager.CompleteStory(story);
        LevelRewards.Apply(story.IsFinishedOnce);
        ExitToHomeDebug.Step(2);
        SleepTimeoutUtils.ResetSleep();
        if (story.NeedReward || ForceShowReward || _missionReward is { HasRewards: true })
            Celebrate(story);
        else
            TransitionToMainMenu(byUser: false);
    }

    private static void Celebrate(EpisodeConfig story)
    {
        story.StopSounds(stopMusic: true);
        var (amount, currency, tokens) = RewardOf(story);
        if (amount > 0)
            PlayerDataManager.Receive(amount, currency, GamePlacement.StoryManager_StoryComplete, CurrencyBarUpdateType.None);
        var param = new StoryCompletePopup.StoryCompletePopupParams
        {
            IsEpisode = story.IsEpisode,
            RewardAmount = amount,
            RewardCurrency = currency,
            MergeItemsReward = story.IsFinishedOnce ? tokens : [],
            // Without the popup nothing would lead out of the scene.
            Rejected = Leave,
            Dropped = Leave,
        };
        param.RewardClaimed += Leave;
        BasePopup.Open<StoryCompletePopup>(param);

        void Leave()
        {
            if (Story == story && !_isLeaving)
                TransitionToMainMenu(byUser: false);
        }
    }

    /// <summary>The reward for a completed story. Only the flows with missions pay one, and they pay it every time.</summary>
    private static (int Amount, Currency Currency, TokenInfo[] Tokens) RewardOf(EpisodeConfig story) => _missionReward switch
    {
        _ when !ConstantsConfig.IsLinearFlow => (0, Currency.Unknown, []),
        not { HasRewards: true } => (story.RewardAmount, story.RewardCurrency, story.TokensReward?.Tokens ?? []),
        var mission => (mission.GameResource.Amount, mission.GameResource.Currency,
            [.. mission.Tokens.SelectMany(static token => Enumerable.Repeat(new TokenInfo(token.TokenType, token.Level), token.Amount))]),
    };

    private static void OnStoryFailed()
    {
        CurrentStory?.StopSounds(stopMusic: false);
        if (RewardAdsPlacement.save_her_button_click.IsAvailable() && !GameConfig.GameSettings.KeepCurrentStageOnFail)
        {
            var rescue = new SaveHerPopup.SaveHerPopupParam { Rejected = RetryStage };
            rescue.SaveResult += OnSaveResult;
            BasePopup.Open<SaveHerPopup>(rescue);
            return;
        }

        var retry = new RetryEpisodePopup.RetryEpisodePopupParam { Rejected = RetryStage };
        retry.Retry += RetryStage;
        BasePopup.Open<RetryEpisodePopup>(retry);
    }

    private static void OnSaveResult(bool saved)
    {
        if (saved)
            RetryStage();
        else
            CurrentStory?.RestartStory();
    }

    private static void RetryStage()
    {
        CurrentStory?.RestartStage();
        UseSaveHerCount++;
    }

    private static async Task GoHome(bool byUser)
    {
        ExitToHomeDebug.Step(3);
        (_missionReward, _isLeaving) = (null, true);
        var story = Story;
        var handsOver = ConstantsConfig.IsLinearFlow && story != null && story == EpisodeStorage.IntroCartoonStory1;
        SleepTimeoutUtils.ResetSleep();
        using (new BlockerScope(LayerHelper.MessageBox, true))
        {
            if (!handsOver)
                await Fade.Show(CurtainTime, showProgress: false, splashSpriteId: null);
            await Popup.CloseAllAsync().WaitAsync(Game.Running);
        }
        _isLeaving = false;
        ExitToHomeDebug.Step(4);
        var hasFinishedPerson = story != null && story.IsCompletedOnce && story.Person.Config() is { IsCompleted: true };
        if (story != null && !handsOver && Story == story)
        {
            story.UnloadStory(byUser);
            Story = null;
        }
        // The story's pictures and sounds have gone with it.
        ExitToHomeDebug.Step(5);
        ExitToHomeDebug.Step(6);
        // The camera is reset after the scene has gone, which leaves it at z 0, from where the house cannot be seen.
        CameraZoomManager.ResetCamera(LayerHelper.Interactive);

        if (story != null)
            Left.Raise(story, byUser);
        var custom = CustomTransitionToMainMenu;
        if (custom is not null)
        {
            CustomTransitionToMainMenu = null;
            ExitToHomeDebug.Step(7);
            custom.Raise();
        }
        else
        {
            if (story is { IsEpisode: true } && Game.Current.Options.Gpu is not null)
            {
                // What was destroyed can be collected only after the end of the frame.
                await Wait.NextFrame(Game.Running);
                IdleCollector.CollectAll();
            }
            await HouseManager.Load();
            await (ConstantsConfig.IsDefaultFlow ? TransitionManager.Reach<PhonePage>() : TransitionManager.Reach<MainPage>());
        }

        if (!RateUsDataManager.IsShowAvailable() && !(hasFinishedPerson && RateUsDataManager.IsAllTriggersFired()))
            return;
        if (custom is null)
            await Wait.Until(static () => BasePage.TopPage is PhonePage or MainPage && !BasePage.OpenInProgress, Game.Running);
        await RateUsDataManager.ShowRateUsPopup();
    }
}
