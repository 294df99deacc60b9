using Lumora.Data;
using Lumora.House;
using Velmoran.AssetManagement;

namespace Lumora.Heroine;

/// <summary>Controls Nola in the house: where she stands, which way she faces, and whether she is shown.</summary>
public sealed class NolaViewController : Element
{
    private const float WalkSpeed = 15.4f, PopTime = 0.25f;
    private const float HalfTurnTime = 0.1f, TurnWidth = 0.85f;
    /// <summary>Nola's x in the flows with missions, where she makes room for the button of the next mission.</summary>
    private const float MissionFlowX = -0.53f;

    [Stored] private Transform _container = null!;
    /// <summary>Mirrors Nola. With a negative width she faces left.</summary>
    [Stored] private Transform _flipContainer = null!;
    [Stored] private NolaView _view = null!;
    [Stored] private EmotionBubbleView _bubbleView = null!;

    private bool _isShowed = true;
    private Tween? _movingToTargetTween, _turn, _pop;
    private Audio? _stepSound;
    /// <summary>The place to which the running walk leads. Null while Nola stands.</summary>
    private Vector2? _goal;
    /// <summary>The number of stops so far. A walk that finds another number after a wait has been called off.</summary>
    private int _stops;

    /// <summary>Raised when <see cref="SetSkin"/> has put on a look for which it was given a name.</summary>
    public static event Action<string>? SkinApplied;

    public NolaView NolaView => _view;

    /// <summary>Nola's height as a factor of her usual one. Her feet stay where they are.</summary>
    public float Stature
    {
        get;
        set
        {
            _view.Transform.SetLocalScaleXY(_view.Transform.LocalScale.Y * value / field);
            field = value;
        }
    } = 1;

    private bool FacesLeft => _flipContainer.LocalScale.X < 0;

    public void Show()
    {
        if (!_isShowed)
            Appear(size: 1);
    }

    public void Hide()
    {
        // The container is active while Nola is still shrinking, so she can be hidden at once then, too.
        if (!_container.Object.ActiveSelf)
            return;
        StopMovingToTarget(complete: true);
        _isShowed = false;
        _pop?.Kill();
        _turn?.Kill();
        _flipContainer.LocalScale = Vector3.One;
        Vanish();
    }

    public Task DoShow()
    {
        if (_isShowed)
            return Task.CompletedTask;
        TurnNola(isLeft: false).Forget();
        Appear(size: 0);
        return Pop(1, Eases.InCubic, Eases.OutBack);
    }

    /// <summary>Lets Nola shrink away. Unlike <see cref="Hide"/>, it leaves her facing as it is.</summary>
    public async Task DoHide()
    {
        if (!_isShowed)
            return;
        StopMovingToTarget(complete: true);
        _isShowed = false;
        if (await Pop(0, Eases.OutCubic, Eases.InBack))
            Vanish();
    }

    public void Move(Vector2 girlPosition)
    {
        var wasWalking = _goal is not null;
        StopMovingToTarget(complete: false);
        LocalPosition2D = girlPosition;
        if (!wasWalking)
            return;
        _flipContainer.LocalScale = Vector3.One;
        _view.Idle();
    }

    /// <summary>Lets Nola walk to a place and react to the room there. A walk that is called off ends without a reaction.</summary>
    public async Task DoMove(bool isRoomChanged, bool isNewRoom, Room room, Vector2 girlPosition)
    {
        StopMovingToTarget(complete: false);
        if (!_isShowed)
        {
            LocalPosition2D = girlPosition;
            return;
        }
        var (stops, way) = (_stops, girlPosition.X - LocalPosition.X);
        _goal = girlPosition;
        _view.Walk();
        if (way < 0 != FacesLeft)
            await TurnNola(way < 0);
        if (stops != _stops)
            return;

        // The turn may have been cut short.
        _flipContainer.SetLocalScaleX(way < 0 ? -1 : 1);
        _movingToTargetTween = Transform.MoveLocalTo(girlPosition, Math.Abs(way) / WalkSpeed);
        StartStepsSound();
        await _movingToTargetTween.Ended(Alive);
        if (stops != _stops)
            return;

        _goal = null;
        StopStepsSound();
        _view.OnMoveToRoomCompleted(isRoomChanged && Math.Abs(way) > 0.001f, room.IsBroken(), isNewRoom);
        if (way < 0)
            await TurnNola(isLeft: false);
    }

    public async Task DoFastMove(Vector2 girlPosition)
    {
        StopMovingToTarget(complete: false);
        await DoHide();
        LocalPosition2D = girlPosition;
        await DoShow();
    }

    /// <summary>Turns Nola around: she narrows a little, flips and widens again.</summary>
    public async Task TurnNola(bool isLeft)
    {
        var side = isLeft ? -1 : 1;
        _turn?.Kill();
        if (!await (_turn = _flipContainer.ScaleXTo(-TurnWidth * side, HalfTurnTime)).Ended(Alive))
            return;
        _flipContainer.SetLocalScaleX(TurnWidth * side);
        await (_turn = _flipContainer.ScaleXTo(side, HalfTurnTime)).Ended(Alive);
    }

    /// <param name="complete">Whether Nola is put where she was going.</param>
    public void StopMovingToTarget(bool complete)
    {
        _stops++;
        if (_goal is not { } goal)
            return;
        _goal = null;
        _turn?.Kill();
        _movingToTargetTween?.Kill();
        StopStepsSound();
        if (complete)
            LocalPosition2D = goal;
    }

    public void StartStepsSound() => _stepSound ??= Sounds.Home.home_hero_wood_step_loop.PlaySound(loop: true);

    public void StopStepsSound()
    {
        _stepSound?.Stop(force: false);
        _stepSound = null;
    }

    public async Task SetSkin(SkinModificationBuilder skinBuilder, bool useHeadVfx = false, bool useBodyVfx = false,
        ILoadingErrorResolver? errorResolver = null, bool useSmiles = false, string skinName = "")
    {
        await _view.SetSkin(skinBuilder, useHeadVfx, useBodyVfx, useClothVfx: false, useSmiles, resetBodyVfx: false, errorResolver);
        if (!string.IsNullOrEmpty(skinName))
            SkinApplied.Raise(skinName);
    }

    public Task UpdateSkin(SkinSetData skinData) => _view.UpdateSkin(skinData);
    public void PlayChangeHeadVFX() => _view.VfxView.PlayChangeHeadVFX();
    public void PlayChangeBodyVFX() => _view.VfxView.PlayChangeBodyVFX();
    public void PlayChangeClothVFX() => _view.VfxView.PlayChangeClothVFX();

    public Task ShowBubble(EmotionBubbleView.Emotion emotion) => _bubbleView.Show(emotion);
    public void HideBubble() => _bubbleView.Hide();

    protected override void OnStart()
    {
        if (!ConstantsConfig.IsDefaultFlow)
            _view.Transform.SetLocalPositionX(MissionFlowX);
        if (_isShowed && _goal is null)
            _view.Idle();
        _view.Skeleton.State.Event += VibrationManager.OnSkeletonAnimationEvent;
    }

    private void Appear(float size)
    {
        _isShowed = true;
        _pop?.Kill();
        _container.LocalScale = new(size, size, 1);
        _container.Object.SetActive(true);
        _view.OnShow();
    }

    private void Vanish()
    {
        _container.LocalScale = Vector3.UnitZ;
        _container.Object.SetActive(false);
        _view.OnHide();
    }

    private Task<bool> Pop(float size, Ease width, Ease height)
    {
        _pop?.Kill();
        _pop = new Sequence().Join(_container.ScaleXTo(size, PopTime).With(width)).Join(_container.ScaleYTo(size, PopTime).With(height)).EndWith(this);
        return _pop.Ended(Alive);
    }
}
