using Lumora.Data;
using Lumora.Heroine;
using Lumora.Localization;
using Lumora.Online;
using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>
/// The player dresses the heroine, one tap for each level. What she has chosen when she confirms is hers when the story
/// pays, and the other looks come into the salon then.
/// </summary>
public sealed partial class PickOutfitMiniGame : BaseMiniGame
{
    private const string RateUsTrigger = "PickOutfitMiniGameTrigger";
    private const float GlideTime = 1, TabletZoom = 0.7f, TabletDrop = 0.25f;

    /// <summary>They outlive the scene that they come from, so each use asks whether they still exist.</summary>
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

    /// <summary>With all that she keeps on.</summary>
    public static event Action<IReadOnlyList<BaseSkinItemData>>? Confirm;
    public static event Action? Clicked;
    public static event Action? Changed;
    /// <summary>Just before the goal panel comes.</summary>
    public static event Action<PickOutfitMiniGame>? GoalShowed;

    public PickOutfitPanel PickOutfitPanel => _pickOutfitPanel;
    public ConfirmOutfitPanel ConfirmOutfitPanel => _confirmOutfitPanel;

    /// <summary>For the scene that hosts the game, before that runs. What she wears now is what a reset returns to.</summary>
    public static void SetupNola(BaseNolaView view) => (_nolaView, _initialSkin) = (view, SkinModificationBuilder.Current.Copy());

    /// <inheritdoc cref="SetupNola"/>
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
        // Left, or played anew, before she was told to keep it on.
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

    // Also after an error, as the story then goes on.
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
        // A prompt that the settings do not know is never due, least of all in a player's first minutes.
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

    /// <summary>So that each look of the coming level is on her in the moment of the tap. One that does not come is not waited for.</summary>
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

    /// <summary>What else the first tap brings, while the player reads the goal: the puff around her, her hands and her faces.</summary>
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
        // On a low screen header and cards leave less room for her.
        return CameraZoomManager.DoZoomInWithYPosition(zoom * float.Lerp(1, TabletZoom, LowScreen.Share), y - TabletDrop * LowScreen.Share, GlideTime, Alive);
    }
}
