
namespace Lumora.MiniGames;

/// <summary>
/// A game in which the player takes things off a figure, one by one. Each flies to the goal, and the figure reacts. It cannot be lost.
/// </summary>
public class CleanSkeletonMiniGame : BaseMiniGame
{
    private const float BounceTime = 0.2f, FlyTime = 0.2f, LandingSize = 3.5f, FirstMoment = 0.001f;

    [Stored] private BaseSkeletonView _skeleton = null!;
    /// <summary>The things that the player takes off. There must be at least one.</summary>
    [Stored] private BaseTrashView[] _trash = [];
    [Stored] private Transform _goalTargetTransform = null!;
    [Stored] private CleanSkeletonTutorial? _tutorial;
    [Stored] private SoundClip? _audioGoal, _audioPickDown, _audioPickUp;

    private readonly HashSet<BaseTrashView> _collectedTrashes = [];

    public BaseSkeletonView Skeleton => _skeleton;
    public CleanSkeletonTutorial? Tutorial => _tutorial;
    public IReadOnlyList<BaseTrashView> Trash => _trash;
    public float Progress => (float)_collectedTrashes.Count / _trash.Length;

    protected int Collected => _collectedTrashes.Count;

    public override void Init()
    {
        base.Init();
        foreach (var piece in _trash)
        {
            piece.Init();
            piece.ClickOnce += () => Remove(piece);
            piece.DragStart += () => PickUp(piece);
            piece.MovedBack += () => PutDown(piece);
        }
        // The goal panel takes taps anywhere, and a second tap must not reach the things behind it.
        SetTouchable(false);
        _collectedTrashes.Clear();
        _skeleton.Init();
    }

    public override async Task RunGame()
    {
        await ResetToStart();
        await ShowGoal(showBlurOnStart: true, hideBlurOnEnd: true);
        BlockInput();
        SetTouchable(true);
        await ShowProgressBar();
        if (_tutorial != null)
            await _tutorial.DoStart();
        FreeInput();
    }

    public override void Unload()
    {
        if (_tutorial != null)
            _tutorial.Stop();
        base.Unload();
    }

    /// <summary>Sets everything up while the loading screen covers the game. Overrides remove it when all is in place.</summary>
    protected virtual Task ResetToStart()
    {
        _skeleton.ResetToStart();
        return Task.CompletedTask;
    }

    /// <summary>Plays the figure's reaction to a thing that has been taken off.</summary>
    protected virtual Task Positive(BaseTrashView piece) => _skeleton.Positive();

    protected virtual void OnRemoved(BaseTrashView piece) { }
    protected virtual void OnLanded(BaseTrashView piece) { }

    // A thing that is held is no longer a child of the game, and would be left behind.
    protected override void OnDestroy()
    {
        foreach (var piece in _trash)
            if (piece != null)
                piece.Object.Destroy();
    }

    private void SetTouchable(bool isOn)
    {
        foreach (var piece in _trash)
            piece.BoxCollider!.Enabled = isOn;
    }

    private void Remove(BaseTrashView piece)
    {
        if (!_collectedTrashes.Add(piece))
            return;
        if (_tutorial != null)
            _tutorial.Stop();
        HapticType.MediumImpact.Vibrate();
        BlockInput();
        Follow(Fly(piece));
        piece.Hide();
        OnRemoved(piece);
        if (Progress > 0.99f)
        {
            OnComplete();
            FreeInput();
            return;
        }
        Follow(React(piece));
    }

    private async Task React(BaseTrashView piece)
    {
        await Positive(piece);
        FreeInput();
    }

    private async Task Fly(BaseTrashView piece)
    {
        var (target, camera) = (_goalTargetTransform.Position, piece.UiCamera!);
        var start = CameraManager.GetWorldPosition(LayerHelper.Popup, camera.ScreenCamera.WorldToScreen(piece.Position).AsVector2()) with { Z = target.Z };
        var flight = CurrencyFlyFx.GetAndPlay(Effects.Other.FlightImage, start, target, LayerHelper.Popup, 1, BounceTime, FlyTime,
            isIncome: true, isRandomPosition: true, useUniversal: false);
        var size = Math.Max(piece.Image.Size.X, piece.Image.Size.Y) * piece.Transform.WorldScale.Y * camera.ZoomFactor;
        foreach (var particle in flight?.Particles ?? [])
            Dress(particle.ParticleSystems[0], piece.Image.Sprite!, size);
        DelayedCall.Run(this, BounceTime + FlyTime - 0.1f, () => _audioGoal.PlaySound());
        // The picture is gone as soon as it has landed.
        await Wait.Seconds(flight?.Particles[0].ParticleSystems[0].StartLifetime.Max ?? 0, Alive);
        OnLanded(piece);
        await Wait.Seconds(0.1f, Alive);
        HapticType.MediumImpact.Vibrate();
        if (GoalProgressBar != null)
            GoalProgressBar.Value = Progress;
    }

    /// <summary>Gives the flying picture the thing's own size, and lets it shrink on its way, because the effect is made for small things.</summary>
    private static void Dress(ParticleSystem particle, Sprite picture, float size)
    {
        particle.Sprites = [picture];
        particle.StartSize = size;
        particle.SizeOverLifetime = Curve.Line(0, 1, 0.6f, Math.Min(1, LandingSize / size));
        // The thing itself is hidden in this frame.
        particle.MoveOn(FirstMoment);
    }

    private void PickUp(BaseTrashView piece)
    {
        if (_tutorial != null)
            _tutorial.Stop();
        _audioPickUp.PlaySound();
    }

    private void PutDown(BaseTrashView piece)
    {
        if (!_collectedTrashes.Contains(piece))
            _audioPickDown.PlaySound();
    }
}
