using Lumora.House;

namespace Lumora.Heroine;

/// <summary>Nola's figure in the house. She idles, plays a small action now and then, and reacts to what happens.</summary>
public sealed class NolaView : BaseNolaView
{
    private const float IdleMix = 0.3f, StartActionDelay = 4;
    /// <summary>The speed of the walking clip, as a factor. At the clip's own pace Nola's feet would slide.</summary>
    private const float WalkPace = 1.5f;

    [Stored] private string _introGreeting = "";
    /// <summary>Nola's first idle action, played if the room still needs work.</summary>
    [Stored] private string _startAction = "";
    [Stored] private List<string> _idles = [];
    [Stored] private List<string> _idleActions = [];
    [Stored] private List<string> _happyReaction = [];
    [Stored] private List<string> _badReactions = [];
    [Stored] private List<string> _badReactionsExpressive = [];
    [Stored] private List<string> _suitReactions = [];
    [Stored] private List<string> _lumoraReactions = [];
    [Stored] private List<string> _happyIdle = [];
    [Stored] private string _walk = "";
    [Stored] private List<float> _idleIntervals = [7, 12];

    private DelayedCallKillable? _delayedCall;
    private TrackEntry? _runningAction;
    private string? _previousIdleAction;
    private bool _playHappyOnShow, _playStartActionAnimation = true, _isIdleActionsEnabled = true;

    public override void Idle()
    {
        PlayAnimation(_idles.Random()!, true).SetMix(IdleMix);
        ScheduleIdleAction();
    }

    /// <summary>Stops further idle actions. One that is playing finishes.</summary>
    public void StopIdleActions() => _isIdleActionsEnabled = false;

    /// <summary>Allows idle actions again and schedules the next one. The clip that is playing stays.</summary>
    public void RestartIdleActions()
    {
        _isIdleActionsEnabled = true;
        ScheduleIdleAction();
    }

    /// <summary>Cancels the next idle action, and keeps Nola from returning to idle after the one that is playing.</summary>
    public void KillIdleAnimation()
    {
        _runningAction = null;
        _delayedCall?.Kill(invokeAction: false);
    }

    public void Walk()
    {
        KillIdleAnimation();
        PlayAnimation(_walk, true).TimeScale = WalkPace;
    }

    public Task Greeting() => PlayOnce(_introGreeting, Idle);

    public void OnMoveToRoomCompleted(bool isRoomChanged, bool isBrokenRoom, bool isNewRoom)
    {
        if (isRoomChanged || isNewRoom)
            React(isNewRoom ? _badReactionsExpressive : isBrokenRoom ? _badReactions : _happyReaction, toIdle: true).Forget();
        else
            Idle();
    }

    public override Task SuitReaction(bool toIdle) => React(_suitReactions, toIdle);
    public override Task LumoraReaction(bool toIdle) => React(_lumoraReactions, toIdle);
    public override Task HappyReaction(bool toIdle) => React(_happyReaction, toIdle && _happyIdle.Count > 0);

    public override void OnShow()
    {
        if (_playHappyOnShow)
            HappyReaction(toIdle: true).Forget();
        else
            Idle();
        _playHappyOnShow = false;
    }

    public override void OnHide() => KillIdleAnimation();

    protected override void OnWake() => HouseDataManager.TaskCompleted += OnTaskCompleted;
    protected override void OnDisable() => _playHappyOnShow = false;

    protected override void OnDestroy()
    {
        HouseDataManager.TaskCompleted -= OnTaskCompleted;
        KillIdleAnimation();
    }

    private void OnTaskCompleted(Room room, string task, bool _) => _playHappyOnShow = true;

    private Task React(List<string> clips, bool toIdle) => PlayOnce(clips.Random()!, toIdle ? Idle : null);

    private void ScheduleIdleAction()
    {
        _delayedCall?.Kill(invokeAction: false);
        if (_isIdleActionsEnabled)
            _delayedCall = DelayedCallKillable.Run(_playStartActionAnimation ? StartActionDelay : _idleIntervals.Random(), PlayIdleAction);
    }

    private void PlayIdleAction()
    {
        if (!_isIdleActionsEnabled)
            return;
        var isRoomBroken = HouseManager.IsLoaded && HouseManager.CurrentRoom.IsBroken();
        var clip = _playStartActionAnimation && isRoomBroken ? _startAction : _idleActions.FindAll(action => action != _previousIdleAction).Random();
        (_playStartActionAnimation, _previousIdleAction) = (false, clip);
        if (!Skeleton.State.ContainsAnimation(clip))
            return;
        _runningAction = PlayAnimation(clip!, false).SetMix(IdleMix);
        _runningAction.CompleteOnce += action =>
        {
            if (action == _runningAction)
                Idle();
        };
    }
}
