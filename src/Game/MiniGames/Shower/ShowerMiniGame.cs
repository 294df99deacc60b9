using Lumora.Heroine;
using Lumora.House;
using Lumora.Localization;
using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>The game in which the player chooses a washcloth and washes Nola, who sings in the end. It cannot be lost.</summary>
public sealed partial class ShowerMiniGame : BaseMiniGame
{
    private const float TopBarHeight = 1.9f, GlideTime = 0.3f;
    private const float SwellTime = 0.2f, ShortestSqueak = 0.16f;
    /// <summary>How many rubs count in a second at most, so that a faster monitor does not wash faster.</summary>
    private const float RubsPerSecond = 60;
    private const string LookAfterwards = "Pajama_AfterShower";

    [Stored] private ShowerWashArea _washArea = null!;
    [Stored] private ShowerBrush _brush = null!;
    [Stored] private BaseShowerView[] _views = [];
    [Stored] private ShowerMiniGameTutorial _tutorial = null!;
    [Stored] private SoundClip? _soundStart, _soundComplete, _soundWashing;
    /// <summary>The parent of everything that is seen, on both layers.</summary>
    [Stored] private SceneObject _scene = null!;
    [Stored] private NolaShowerView _nola = null!;
    /// <summary>The parent of header and bar. It moves down while the player's bucks are shown above it.</summary>
    [Stored] private Transform _top = null!;

    private Velmoran.Audio? _washingLoop;
    private Tween? _washingLoopTween;
    private float _rubs, _lastSqueak;

    public ShowerBrush Brush => _brush;
    public ShowerWashArea WashArea => _washArea;

    public override void Init()
    {
        base.Init();
        _washArea.Init();
        foreach (var view in _views)
            view.Init();
        _brush.Init();
        _scene.SetActive(false);
        _tutorial.Init();
        Say(Keys.Minigames.ChooseWashcloth, animated: false);
        _itemConfigs = [.. _brushes.Select(static brush => FindPrice(brush.Id))];
    }

    public override async Task RunGame()
    {
        // If the story begins with this game, the curtain already covers the screen.
        if (Fade.Overlay == null)
            await TransitionManager.FadeInBeforeStory();
        CameraZoomManager.ResetCamera(LayerHelper.Interactive);
        HouseManager.Unload();
        _scene.SetActive(true);
        await Task.WhenAll(_nola.Dress(), Draw());
        var opening = Task.WhenAll(_views.Select(static view => view.Open()));
        _soundStart.PlaySound();
        await EmptyPage.Reveal();
        await opening;
        // Nola's clip also ends when the scene is destroyed, which may happen before the game itself is.
        await Wait.NextFrame(Alive);

        await ShowGoal(showBlurOnStart: true, hideBlurOnEnd: true);
        BlockInput();
        _top.SetLocalPositionY(-TopBarHeight);
        await ShowHeader();
        await ChooseWashcloth();
        _top.MoveLocalYTo(0, GlideTime).With(Eases.InOutSine).EndWith(this);
        Say(Keys.Minigames.WashNola, animated: true);
        await ShowProgressBar();
        FreeInput();
        _brush.CanMove = true;
        _tutorial.DoShow();
        StartWashLoopSound();
    }

    public override void Unload()
    {
        StopWashLoopSound();
        base.Unload();
    }

    protected override void OnWake()
    {
        _brush.Moved += OnMoved;
        _brush.Turned += Squeak;
        _washArea.ProgressChanged += OnProgressChanged;
        _washArea.Complete += OnComplete;
    }

    protected override void OnComplete() => Follow(Finish());

    /// <summary>Prepares all pictures and sounds, because the first strokes would stutter otherwise.</summary>
    private Task Draw()
    {
        foreach (var sound in _brushes.Select(static brush => brush.Squeak).Append(_soundStart).Append(_soundWashing).Append(_soundComplete).OfType<SoundClip>())
            sound.Prepare();
        var figures = AllBelow<SkeletonAnimation>().SelectMany(static figure => (Skin?[])[figure.Skeleton.Data.DefaultSkin, figure.Skeleton.Skin]).OfType<Skin>();
        return Sprite.Drawn(
        [
            .. AllBelow<SpriteRenderer>().Select(static shown => shown.Sprite).OfType<Sprite>(), .. AllBelow<Image>().Select(static image => image.Sprite).OfType<Sprite>(),
            .. _brushes.Select(static brush => brush.Sprite), .. figures.SelectMany(static figure => figure.Sprites),
        ], Alive);
    }

    private void OnMoved()
    {
        _tutorial.DoHide();
        _rubs = Math.Min(_rubs + Clock.Delta * RubsPerSecond, 2);
        if (_rubs < 0.99f)
            return;
        _rubs--;
        _washArea.Wash(_brush.LocalPosition2D, _brush.Radius);
    }

    private void OnProgressChanged(float value)
    {
        if (GoalProgressBar != null)
            GoalProgressBar.Value = value;
        foreach (var view in _views)
            view.ProgressChanged(value);
        UpdateWashLoopSound();
    }

    private void Squeak()
    {
        if (Clock.Time - _lastSqueak < ShortestSqueak)
            return;
        _lastSqueak = Clock.Time;
        if (_squeak.PlaySound() is { } sound)
            sound.AudioSource.Pitch = Chance.Range(0.9f, 1.15f);
    }

    private void StartWashLoopSound()
    {
        _washingLoop = _soundWashing.PlaySound(loop: true);
        _washingLoop?.AudioSource.Volume = 0;
    }

    // The sound is heard only while Nola gets cleaner.
    private void UpdateWashLoopSound()
    {
        if (_washingLoop is not { } loop)
            return;
        _washingLoopTween?.Kill();
        _washingLoopTween = FadeLoop(loop, 1).OnCompleted(() => _washingLoopTween = FadeLoop(loop, 0));
    }

    private void StopWashLoopSound()
    {
        if (_washingLoop is not { } loop)
            return;
        _washingLoop = null;
        _washingLoopTween?.Kill();
        FadeLoop(loop, 0).OnCompleted(() => loop.Stop(force: false));
    }

    private static Tween FadeLoop(Velmoran.Audio loop, float volume) =>
        Tween.Float(() => loop.AudioSource.Volume, value => loop.AudioSource.Volume = value, volume, SwellTime);

    private async Task Finish()
    {
        DebugState.State("Shower Completion");
        BlockInput();
        _brush.CanMove = false;
        _brush.DoHide().Forget();
        _soundComplete.PlaySound();
        StopWashLoopSound();
        // Header and bar disappear, so that nothing distracts from Nola's song.
        Task.WhenAll(HideHeader(), HideProgressBar()).Forget();
        await Wait.Until(() => Array.TrueForAll(_views, static view => view.IsCompleted), Alive);

        await Task.WhenAll(CameraZoomManager.DoZoomInGirl(1, Alive), Fade.Show(0.5f, showProgress: false, splashSpriteId: null));
        var look = SkinManager.SetData(LookAfterwards);
        LevelRewards.Current?.Add(new UnlockSkinReward(look.Items));
        if (HouseManager.IsLoadedOnce)
            await HouseManager.Girl.UpdateSkin(look);
        HouseManager.ShowGirl(animated: false);
        CameraZoomManager.ResetCamera(LayerHelper.Interactive);
        FreeInput();
        base.OnComplete();
    }

    private void Say(string key, bool animated)
    {
        if (GoalHeader != null)
            GoalHeader.SetLocalizedLabel(key, animated);
    }
}
