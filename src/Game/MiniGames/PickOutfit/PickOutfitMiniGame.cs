using Lumora.Data;
using Lumora.Heroine;
using Lumora.Localization;
using Lumora.Online;
using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>
/// The game in which the player dresses Nola, with one look for each level. When the story pays its rewards, she keeps the chosen looks,
/// and the others become available in the salon.
/// </summary>
public sealed partial class PickOutfitMiniGame : BaseMiniGame
{
    private const string RateUsTrigger = "PickOutfitMiniGameTrigger";
    private const float GlideTime = 1, TabletZoom = 0.7f, TabletDrop = 0.25f;

    /// <summary>The figure that is dressed. It may have been destroyed with its scene, so each use checks whether it still exists.</summary>
    private static BaseNolaView? _nolaView;
    private static DefaultEpisodeScene? _scene;
    private static SkinModificationBuilder _initialSkin = new();

    [Stored] private PickOutfitPanel _pickOutfitPanel = null!;
    [Stored] private ConfirmOutfitPanel _confirmOutfitPanel = null!;
    [Stored] private PickOutfitChoiceData[] _levels = [];

    private readonly List<BaseSkinItemData> _selectedItems = [], _unlockedItems = [];
    private Level[] _parsedLevels = [];
    private int _currentIndex;
    private PickOutfitStageAnalyticsHelper? _analytics;
    private bool _isDressing;

    /// <summary>Raised when the player confirms, with the whole outfit that Nola keeps on.</summary>
    public static event Action<IReadOnlyList<BaseSkinItemData>>? Confirm;
    public static event Action? Clicked;
    public static event Action? Changed;
    /// <summary>Raised right before the panel that explains the game is shown.</summary>
    public static event Action<PickOutfitMiniGame>? GoalShowed;

    public PickOutfitPanel PickOutfitPanel => _pickOutfitPanel;
    public ConfirmOutfitPanel ConfirmOutfitPanel => _confirmOutfitPanel;

    /// <summary>Sets the figure that is dressed. The hosting scene calls this before the game. A reset returns to what Nola wears now.</summary>
    public static void SetupNola(BaseNolaView view) => (_nolaView, _initialSkin) = (view, SkinModificationBuilder.Current.Copy());

    /// <summary>Sets the scene that hosts the game. Its camera does not follow its target while the player dresses Nola.</summary>
    public static void SetupEpisode(DefaultEpisodeScene scene) => _scene = scene;

    public void SetAnalytics(PickOutfitStageAnalyticsHelper analytics) => _analytics = analytics;

    public override void Init()
    {
        base.Init();
        _currentIndex = 0;
        _pickOutfitPanel.Hide();
        _confirmOutfitPanel.Hide();
        _parsedLevels = [.. _levels.Select(static level => (Level)level).Where(static level => level.Suits.Length > 0)];
    }

    public override async Task RunGame()
    {
        if (_nolaView == null)
            SetupNola(Scene.FindFirst<NolaView>() ?? throw new InvalidOperationException("There is nobody to dress"));
        if (_parsedLevels.Length == 0)
            throw new InvalidOperationException("There is no look to pick");
        await Wait.NextFrame(Alive);
        _isDressing = true;
        FollowScene(false);
        Say(TaskOf(_parsedLevels[0].Category), animated: false);
        Fade.Hide(0.5f).Forget();
        var looks = PrepareLooks();
        PrepareReactions().Forget();

        GoalShowed.Raise(this);
        await ShowGoal(showBlurOnStart: true, hideBlurOnEnd: true, () => _analytics?.OnGoalShowed());
        _analytics?.OnPlayClicked();
        BlockInput();
        await looks;
        await Task.WhenAll(ShowProgressBar(), _pickOutfitPanel.DoShow(_parsedLevels[0]), MoveCamera(_parsedLevels[0].Category));
        FreeInput();
    }

    public override void Unload()
    {
        // The game was left or restarted before the player confirmed the outfit.
        if (_isDressing && _nolaView != null)
            _nolaView.SetSkin(_initialSkin).Forget();
        else if (_isDressing)
            SkinModificationBuilder.ResetCurrent();
        _isDressing = false;
        base.Unload();
    }

    protected override void OnWake()
    {
        _pickOutfitPanel.Click += i => Follow(Choose(i));
        _pickOutfitPanel.ClickAds += i => Follow(Choose(i));
        _pickOutfitPanel.Changed += static () => Changed.Raise();
        _confirmOutfitPanel.Confirm += () => Follow(Keep());
        _confirmOutfitPanel.Reset += () => Follow(StartOver());
    }

    // This also runs after an error, because the story then goes on.
    protected override void OnDisable()
    {
        base.OnDisable();
        FollowScene(true);
    }

    protected override void OnComplete()
    {
        _analytics?.OnCompleted();
        base.OnComplete();
    }

    private static string TaskOf(SkinCategory category) => category switch
    {
        SkinCategory.Hair => Keys.NolaCustomize.NewHairStyle,
        SkinCategory.Suit or SkinCategory.SkinTone => Keys.NolaCustomize.PickNewOutfit,
        _ => Keys.NolaCustomize.PickNewLumora,
    };

    private static void FollowScene(bool isFollowing)
    {
        if (_scene != null)
            _scene.DoFollowTarget = isFollowing;
    }

    private async Task Choose(int index)
    {
        Clicked.Raise();
        BlockInput();
        _analytics?.OnClick(_currentIndex);
        var level = _parsedLevels[_currentIndex];
        var look = level.Suits[index].Datas;
        _nolaView!.UpdateSkin(look, _pickOutfitPanel.Items[index].IsAds);
        foreach (var item in look)
            SkinDataManager.SkinViewed(item.Category, item.Skin);
        foreach (var (i, suit) in level.Suits.Index())
            (i == index ? _selectedItems : _unlockedItems).AddRange(suit.Datas);
        _currentIndex++;
        if (GoalProgressBar != null)
            GoalProgressBar.Value = (float)_currentIndex / _parsedLevels.Length;

        var next = PrepareLooks();
        await (level.IsFaceOutfit ? _nolaView.LumoraReaction(toIdle: true) : _nolaView.SuitReaction(toIdle: true));
        await next;
        if (_currentIndex < _parsedLevels.Length)
            await ShowNextLevel();
        else
            await Task.WhenAll(AskToConfirm(), MoveCamera(SkinCategory.Suit));
    }

    private async Task ShowNextLevel()
    {
        Say(TaskOf(_parsedLevels[_currentIndex].Category));
        await Task.WhenAll(_pickOutfitPanel.DoChange(_parsedLevels[_currentIndex]), MoveCamera(_parsedLevels[_currentIndex].Category));
        FreeInput();
    }

    private async Task AskToConfirm()
    {
        // A prompt that is missing from the settings is never due.
        if (RateUsConfig.TriggersData.ContainsKey(RateUsTrigger))
        {
            FreeInput();
            RateUsDataManager.RunTrigger(RateUsTrigger);
            if (RateUsDataManager.IsShowAvailable())
                await RateUsDataManager.ShowRateUsPopup().WaitAsync(Alive);
            BlockInput();
        }
        await _pickOutfitPanel.DoHide();
        await _confirmOutfitPanel.DoShow();
        FreeInput();
    }

    private async Task Keep()
    {
        BlockInput();
        Confirm.Raise(_selectedItems);
        _analytics?.OnConfirm();
        await Task.WhenAll(
            _scene != null ? _scene.FollowAgain(GlideTime) : Task.CompletedTask,
            _nolaView!.HappyReaction(toIdle: true), _confirmOutfitPanel.DoHide(), HideHeader(), HideProgressBar());
        foreach (var item in _selectedItems)
            LevelRewards.Current?.Add(new UseSkinReward([item]));
        foreach (var item in _unlockedItems)
            LevelRewards.Current?.Add(new UnlockSkinReward([item]));
        _isDressing = false;
        FreeInput();
        OnComplete();
    }

    private async Task StartOver()
    {
        BlockInput();
        _analytics?.OnReset();
        _currentIndex = 0;
        _nolaView!.SetSkin(_initialSkin, resetBodyVfx: true).Forget();
        _selectedItems.Clear();
        _unlockedItems.Clear();
        if (GoalProgressBar != null)
            GoalProgressBar.Value = 0;
        var looks = PrepareLooks();
        await _confirmOutfitPanel.DoHide();
        await looks;
        Say(TaskOf(_parsedLevels[0].Category));
        await Task.WhenAll(_pickOutfitPanel.DoShow(_parsedLevels[0]), MoveCamera(_parsedLevels[0].Category));
        FreeInput();
    }

    private void Say(string key, bool animated = true)
    {
        if (GoalHeader != null)
            GoalHeader.SetLocalizedLabel(key, animated);
    }

    /// <summary>Loads the looks of the coming level, so that a tap shows them at once. It waits for two seconds at most.</summary>
    private Task PrepareLooks()
    {
        if (_currentIndex >= _parsedLevels.Length || _nolaView == null)
            return Task.CompletedTask;
        var nola = _nolaView;
        var looks = Task.WhenAll(_parsedLevels[_currentIndex].Suits.Select(suit =>
        {
            var look = new SkinModificationBuilder();
            Array.ForEach(suit.Datas, look.Change);
            return nola.PreloadSkin(look);
        }));
        return Task.WhenAny(looks, Wait.Seconds(2, Alive));
    }

    /// <summary>Prepares what else the first tap needs, while the player reads the goal: the effect around Nola, her hands and her faces.</summary>
    private Task PrepareReactions()
    {
        CodeWarmer.Prepare<PickOutfitMiniGame>();
        Sounds.Nola.choose_look?.Prepare();
        _nolaView!.Skeleton.Skeleton.Data.DefaultSkin.Prepare();
        return Resources.Prepare(Alive, "Effects/Looks");
    }

    private Task MoveCamera(SkinCategory category)
    {
        var (zoom, y) = category switch
        {
            SkinCategory.Hair => (2.25f, 5.5f),
            SkinCategory.Suit or SkinCategory.SkinTone => (1, 0),
            _ => (3.5f, 7.2f),
        };
        // On a low screen the header and the cards leave less room for Nola.
        return CameraZoomManager.DoZoomInWithYPosition(zoom * float.Lerp(1, TabletZoom, LowScreen.Share), y - TabletDrop * LowScreen.Share, GlideTime, Alive);
    }
}
