/*
 * Runs the game from the first hint to the unlocked phone. RunGame shows the phone and plays
 * Tutorial with input blocked, then frees input and returns while the player still has to draw.
 * From there the events of the touch area drive the game: OnDown and OnHold pass places to
 * ProcessTouchPosition, which collects dots in _selectedDots, and OnRelease has them judged by
 * CheckLine. A match leads through OnComplete to Open, anything else through OnFail to TryAgain,
 * which repeats the hint. Init has to run before RunGame, because it resets the dots, line, lock
 * and phone.
 */
using Lumora.Heroine;
using Lumora.House;
using Lumora.Tutorials;

namespace Lumora.MiniGames;

/// <summary>
/// The game in which the player draws the pattern that Nola has forgotten, to unlock her phone. A hand shows it first, and again after each
/// mistake.
/// </summary>
public sealed class UnlockPhoneMiniGame : BaseMiniGame
{
    /// <summary>
    /// Reach is a radius in the dot's own space, so it scales with the dot. Step is the seconds
    /// from one dot of the hint to the next.
    /// </summary>
    private const float Reach = 2, Step = 0.4f, LightDelay = 0.2f, HandDepth = -10;
    /// <summary>The distance between two checked places on the finger's way, in units of the world. Dots are further apart.</summary>
    private const float Stride = 0.5f;
    private const int Shakes = 5;
    private const float SelfieTime = 1, TutTime = 1.6f;
    private const string Tut = "BadTut";

    [Stored] private List<UnlockPhoneDot> _dots = [];
    /// <summary>The dots of the pattern in their order. Each occurs once, next to the one before it.</summary>
    [Stored] private List<UnlockPhoneDot> _correctSequence = [];
    [Stored] private UnlockPhoneBackArea _backArea = null!;
    [Stored] private LineRenderer _line = null!;
    [Stored] private UnlockPhoneLock _lock = null!;
    [Stored] private UnlockPhonePhone _phoneView = null!;
    [Stored] private SoundClip? _soundHint, _soundClick, _soundError, _soundOpen;

    /// <summary>
    /// The dots touched in the current stroke, in order and without repeats.
    /// </summary>
    private readonly List<UnlockPhoneDot> _selectedDots = [];
    private bool _isTouching, _isBlurred;
    private Vector2 _lastPlace;

    public IReadOnlyList<UnlockPhoneDot> CorrectSequence => _correctSequence;

    public override void Init()
    {
        base.Init();
        _selectedDots.Clear();
        _isTouching = false;
        foreach (var dot in _dots)
            dot.Init(_soundHint, _soundClick);
        DrawLine([]);
        _lock.Init();
        _phoneView.Init();
        Object.SetActive(false);
    }

    public override async Task RunGame()
    {
        if (_correctSequence.Count == 0)
        {
            Log.Error("The phone has no pattern, so nothing could open it", this);
            // The base method is called directly, because the override would play the unlocking
            // scene first.
            base.OnComplete();
            return;
        }
        Object.SetActive(true);
        await EmptyPage.Reveal();
        await ShowGoal(showBlurOnStart: true, hideBlurOnEnd: false);
        // ShowGoal leaves its blur on here, and the flag makes StopBlur responsible for ending it.
        _isBlurred = true;
        BlockInput();
        Follow(ShowHeader());
        DebugState.State("UnlockPhone Show Phone");
        await _phoneView.ShowPhone();
        await _phoneView.FadeOut();
        DebugState.State("UnlockPhone Tutorial");
        await Tutorial();
        DebugState.State("UnlockPhone Game");
        FreeInput();
    }

    /// <summary>Ends the blur. The base method is not called, because no hints follow this game.</summary>
    public override void Unload() => StopBlur().Forget();

    protected override void OnWake()
    {
        _backArea.Down += OnDown;
        _backArea.Hold += OnHold;
        _backArea.Release += OnRelease;
        _backArea.Cancelled += StopDrawing;
    }

    protected override void OnComplete() => Follow(Open());
    protected override void OnFail() => Follow(TryAgain());

    /// <summary>
    /// Plays lights, line and hand on one clock. For three dots the line grows at 0, 0.4 and 0.8
    /// seconds, and the lights follow at 0.2, 0.6 and 1.
    /// </summary>
    private async Task Tutorial()
    {
        var lights = _correctSequence.Select((dot, i) => dot.IntroAnimation(i * Step + LightDelay)).ToList();
        for (var i = 0; i < _correctSequence.Count; i++)
        {
            // A copy for each round, because the delayed call would otherwise read i after the
            // loop has moved on.
            var drawn = i + 1;
            DelayedCall.Run(this, i * Step, () => DrawLine(_correctSequence[..drawn]));
        }
        var pointing = Point();
        await Task.WhenAll(lights);
        DrawLine([]);
        await pointing;
    }

    private async Task Point()
    {
        Vector3[] places = [.. _correctSequence.Select(dot => Transform.ToLocal(dot.Transform.Position))];
        var hand = TutorialPool.Get<TutorialHandView>(TutorialElement.TutorialHandView)!;
        hand.SetupToParent(this);
        hand.Transform.LocalPosition = new(0, 0, HandDepth);
        // The hand needs one Step for each gap between dots, so four dots take 1.2 seconds and it
        // keeps pace with the line.
        await hand.DoPointPath((places.Length - 1) * Step, PathKind.Straight, loop: false, places);
        TutorialPool.Release(hand);
    }

    private void OnDown(Vector2 place)
    {
        if (_isTouching)
            return;
        _isTouching = true;
        _lastPlace = place;
        ProcessTouchPosition(place);
    }

    /// <summary>Checks the whole way since the last frame, because a quick finger passes dots between two frames.</summary>
    private void OnHold(Vector2 place)
    {
        if (!_isTouching)
            return;
        // A move of 1.2 gives 3 strides, checked at one third, two thirds and the end. A finger at
        // rest gives 0, so the loop and its division are skipped.
        var (from, strides) = (_lastPlace, (int)MathF.Ceiling(Vector2.Distance(_lastPlace, place) / Stride));
        for (var i = 1; i <= strides; i++)
            ProcessTouchPosition(Vector2.Lerp(from, place, i / (float)strides));
        _lastPlace = place;
    }

    private void OnRelease(Vector2 place)
    {
        if (!_isTouching)
            return;
        _isTouching = false;
        DrawLine([]);
        CheckLine();
        // Cleared only after CheckLine, which still needs the dots of the stroke.
        _selectedDots.Clear();
    }

    /// <summary>Clears the pattern without judging it, because the player has not finished it.</summary>
    private void StopDrawing()
    {
        _isTouching = false;
        _selectedDots.Clear();
        DrawLine([]);
        foreach (var dot in _dots)
            dot.Restart().Forget();
    }

    private void ProcessTouchPosition(Vector2 place)
    {
        var dot = _dots.Find(dot => dot.Transform.ToLocal(new(place, 0)).AsVector2().Length() <= Reach);
        // A dot counts once per stroke, so resting on it or crossing it again changes nothing.
        if (dot == null || _selectedDots.Contains(dot))
            return;
        dot.Select();
        _selectedDots.Add(dot);
        DrawLine(_selectedDots);
    }

    private void CheckLine()
    {
        // A touch that met no dot is not a mistake and doesn't start the hint again.
        if (_selectedDots.Count == 0)
            return;
        // Number and order both count: the right dots drawn backwards fail, and so does a pattern
        // with a dot missing.
        if (_selectedDots.SequenceEqual(_correctSequence))
            OnComplete();
        else
            OnFail();
    }

    /// <summary>
    /// Points are converted to the line's own space and flattened to Z 0. An empty list removes the
    /// line.
    /// </summary>
    private void DrawLine(List<UnlockPhoneDot> dots) => _line.SetPoints([.. dots.Select(dot => _line.Transform.ToLocal(dot.Transform.Position) with { Z = 0 })]);

    private async Task Open()
    {
        DebugState.State("UnlockPhone Completion");
        BlockInput();
        foreach (var dot in _dots)
            dot.Restart().Forget();
        _soundOpen.PlaySound();
        HapticType.MediumImpact.Vibrate();
        _lock.Complete().Forget();
        await _phoneView.ShowUmbrella();
        await _phoneView.ShowSelfie();
        await Wait.Seconds(SelfieTime, Alive);
        // The gesture starts together with the hiding of the phone and is awaited after it. It is
        // left out if the house has never been loaded.
        var tut = HouseManager.IsLoadedOnce ? ShakeHerHead(HouseManager.Girl.NolaView) : Task.CompletedTask;
        await Task.WhenAll(StopBlur(), _phoneView.HidePhone(), HideHeader());
        await tut;
        FreeInput();
        base.OnComplete();
    }

    /// <summary>Ends the blur that this game has begun. A later one belongs to somebody else.</summary>
    private Task StopBlur()
    {
        if (!_isBlurred)
            return Task.CompletedTask;
        // Reset before the wait, so that a call from Unload in the meantime doesn't stop the blur
        // a second time.
        _isBlurred = false;
        return VisualEffect.Blur is { } blur ? blur.StopEffectAsync(LayerHelper.Interactive) : Task.CompletedTask;
    }

    private Task ShakeHerHead(NolaView nola)
    {
        nola.KillIdleAnimation();
        nola.PlayAnimation(Tut, loop: false);
        return Wait.Seconds(TutTime, Alive);
    }

    private async Task TryAgain()
    {
        BlockInput();
        foreach (var dot in _dots)
            dot.Restart().Forget();
        _soundError.PlaySound();
        _phoneView.Transform.DoShake(new(0.5f, 0), 0.5f, Shakes);
        // The cast keeps the fractions: the pulses come at 0, 0.2, 0.4, 0.6 and 0.8 seconds, where
        // whole-number division would start all of them at 0.
        for (var i = 0; i < Shakes; i++)
            DelayedCall.Run(this, i / (float)Shakes, static () => HapticType.HeavyImpact.Vibrate());
        await Wait.Seconds(0.5, Alive);
        await Tutorial();
        FreeInput();
    }
}
