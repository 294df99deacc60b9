namespace Lumora.Story;

/// <summary>One figure of an episode. For each part of a stage it plays a clip once, and then rests in a loop.</summary>
[Needs(typeof(SkeletonAnimation))]
public class BaseSkeletonStageAnimation : BaseStageAnimation
{
    public const string ReactionEvent = "reaction";

    [Stored] private string? _init;
    /// <summary>The figure's clips for each stage, by the stage's number.</summary>
    [Stored] private SkeletonStageAnimationData[] _stageAnimations = [];

    private SkeletonAnimation? _skeleton;

    /// <summary>Raised at every event in the figure's clips, from <see cref="Init"/> until the episode is completed.</summary>
    public event Action<string>? SkeletonEvent;

    public SkeletonAnimation Skeleton => _skeleton != null ? _skeleton : _skeleton = Get<SkeletonAnimation>()!;

    public override void Init()
    {
        InitAnimation();
        UnsubscribeSkeletonEvents();
        Skeleton.State.Event += VibrationManager.OnSkeletonAnimationEvent;
        Skeleton.State.Event += HandleEvent;
    }

    public virtual void InitAnimation() => Set(_init, loop: false, cut: true);

    public void UnsubscribeSkeletonEvents()
    {
        Skeleton.State.Event -= VibrationManager.OnSkeletonAnimationEvent;
        Skeleton.State.Event -= HandleEvent;
    }

    public override Task TransitionToStage(int stage) => Play(Of(stage)?.Transition, Of(stage)?.TransitionLoop);
    public override Task Intro(int stage, bool afterRestart) => Play(Of(stage)?.Intro, Of(stage)?.IntroIdle, cut: afterRestart);
    public override Task ActionL(int stage, Action? action) => Action(Of(stage)?.Choice1, action);
    public override Task ActionR(int stage, Action? action) => Action(Of(stage)?.Choice2, action);
    public override Task ActionAD(int stage, Action? action) => Action(Of(stage)?.Choice3, action);
    public override Task ReactionL(int stage) => Reaction(Of(stage)?.Choice1);
    public override Task ReactionR(int stage) => Reaction(Of(stage)?.Choice2);
    public override Task ReactionAD(int stage) => Reaction(Of(stage)?.Choice3);

    public Task Action(SkeletonChoiceAnimationData? data, Action? action = null) => Play(data?.Action, data?.ActionLoop, onReaction: action);
    public Task Reaction(SkeletonChoiceAnimationData? data) => Play(data?.Reaction, data?.ReactionLoop);

    public override Task AwaitForComplete() => Skeleton.State.GetCurrent(0) is { IsComplete: false } entry ? entry.Completed(Alive) : Task.CompletedTask;
    public override Task AwaitForEvent(string eventName) => Skeleton.State.AwaitForEvent(eventName, 0, Alive);

    /// <summary>
    /// Puts the figure into the pose that the right answer of the stage before has left, for an episode that is resumed in its middle.
    /// </summary>
    public void InitTransitionToStage(int stage)
    {
        for (; Of(stage) is { } data; stage--)
        {
            if (Set(data.Transition, loop: false, cut: true) is not null)
            {
                Skeleton.Update(0);
                // The pose stays without the clip, and so do the colours of Nola's look.
                Skeleton.State.ClearTracks();
                return;
            }
            if (stage < 2 || RightAnswerOf(stage - 1) is not { } answer)
                return;
            var before = _stageAnimations[stage - 1];
            string?[] lastFirst =
                [answer.ReactionLoop, answer.Reaction, answer.ActionLoop, answer.Action, before.IntroIdle, before.Intro, before.TransitionLoop, before.Transition];
            foreach (var clip in lastFirst)
            {
                if (Set(clip, loop: false, cut: true) is not { } entry)
                    continue;
                Skeleton.Update(entry.Duration);
                return;
            }
        }
    }

    /// <summary>Takes from a table the names of those clips that the figure has.</summary>
    public void ApplyFrom(string? init, SkeletonStageAnimationData[] stageAnimations)
    {
        SkeletonChoiceAnimationData.Take(Skeleton.State, init, ref _init);
        _stageAnimations = [.. _stageAnimations, .. stageAnimations.Skip(_stageAnimations.Length).Select(static _ => new SkeletonStageAnimationData())];
        for (var i = 0; i < stageAnimations.Length; i++)
            _stageAnimations[i].ApplyFrom(Skeleton.State, stageAnimations[i]);
    }

    private SkeletonStageAnimationData? Of(int stage) => _stageAnimations.ElementAtOrDefault(stage);

    private SkeletonChoiceAnimationData? RightAnswerOf(int stage)
    {
        var choices = EpisodeConfig.ChoicesStageDatas.ElementAtOrDefault(stage - 1)?.Choices ?? [];
        return Array.FindIndex(choices, static choice => choice.IsCorrect) switch
        {
            0 => _stageAnimations[stage].Choice1,
            1 => _stageAnimations[stage].Choice2,
            2 => _stageAnimations[stage].Choice3,
            _ => null,
        };
    }

    private async Task Play(string? clip, string? loop, bool cut = false, Action? onReaction = null)
    {
        if (Set(clip, loop: false, cut) is { } entry)
        {
            entry.Event += (_, called) =>
            {
                if (called.Name == ReactionEvent)
                    onReaction?.Invoke();
            };
            await entry.Completed(Alive);
            cut = false;
        }
        Set(loop, loop: true, cut);
    }

    private TrackEntry? Set(string? clip, bool loop, bool cut)
    {
        if (string.IsNullOrWhiteSpace(clip))
            return null;
        // An exception here would keep the player in the scene for good.
        if (!Skeleton.State.ContainsAnimation(clip))
        {
            Log.Error($"{Name} has no clip {clip}", this);
            return null;
        }
        var entry = Skeleton.SetAnimation(0, clip, loop);
        return cut ? entry.SetMix(0) : entry;
    }

    private void HandleEvent(TrackEntry entry, ClipEvent called) => SkeletonEvent.Raise(called.Name);
}
