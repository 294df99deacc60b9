namespace Lumora.Story;

/// <summary>All figures of a scene. They begin each part of a stage in the same frame, and the part ends with the longest clip.</summary>
public sealed class GroupStageAnimations : BaseStageAnimation
{
    [Stored] private BaseSkeletonStageAnimation[] _animations = [];
    /// <summary>The name of the first clip, which <see cref="Apply"/> hands to all figures.</summary>
    [Stored] private string? _init;
    /// <summary>The clip names for each stage, which <see cref="Apply"/> hands to all figures.</summary>
    [Stored] private SkeletonStageAnimationData[] _stageAnimations = [];

    public IReadOnlyList<BaseSkeletonStageAnimation> Animations => _animations;

    /// <summary>Adds figures to the group. Call it before the scene's <c>Init</c>.</summary>
    public void Add(IEnumerable<BaseSkeletonStageAnimation> figures) => _animations = [.. _animations.Union(figures)];

    public void Apply() => Array.ForEach(_animations, a => a.ApplyFrom(_init, _stageAnimations));
    public override void Init() => Array.ForEach(_animations, static a => a.Init());
    public void InitTransitionToStage(int stage) => Array.ForEach(_animations, a => a.InitTransitionToStage(stage));
    public void UnsubscribeSkeletonEvents() => Array.ForEach(_animations, static a => a.UnsubscribeSkeletonEvents());

    public override Task TransitionToStage(int stage) => All(a => a.TransitionToStage(stage));
    public override Task Intro(int stage, bool afterRestart) => All(a => a.Intro(stage, afterRestart));
    public override Task ActionL(int stage, Action? action) => All(a => a.ActionL(stage, action));
    public override Task ActionR(int stage, Action? action) => All(a => a.ActionR(stage, action));
    public override Task ActionAD(int stage, Action? action) => All(a => a.ActionAD(stage, action));
    public override Task ReactionL(int stage) => All(a => a.ReactionL(stage));
    public override Task ReactionR(int stage) => All(a => a.ReactionR(stage));
    public override Task ReactionAD(int stage) => All(a => a.ReactionAD(stage));
    public override Task AwaitForComplete() => All(static a => a.AwaitForComplete());
    public override Task AwaitForEvent(string eventName) => All(a => a.AwaitForEvent(eventName));

    private Task All(Func<BaseStageAnimation, Task> operation) => Task.WhenAll(_animations.Select(operation));
}
