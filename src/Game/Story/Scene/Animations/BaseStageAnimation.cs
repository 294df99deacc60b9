namespace Lumora.Story;

/// <summary>
/// What a scene asks of a figure, or of all of them. Stage 0 is the choice of the outfit. A task whose clip is replaced
/// ends as cancelled.
/// </summary>
public abstract class BaseStageAnimation : Component
{
    public abstract void Init();
    public abstract Task TransitionToStage(int stage);
    /// <param name="stage">Its number.</param>
    /// <param name="afterRestart">The first clip cuts in hard.</param>
    public abstract Task Intro(int stage, bool afterRestart);

    public Task ActionL(int stage) => ActionL(stage, null);
    public Task ActionR(int stage) => ActionR(stage, null);
    public Task ActionAD(int stage) => ActionAD(stage, null);

    /// <summary>The callback runs at every event "reaction" of the answer's clip.</summary>
    public abstract Task ActionL(int stage, Action? action);
    public abstract Task ActionR(int stage, Action? action);
    public abstract Task ActionAD(int stage, Action? action);

    public abstract Task ReactionL(int stage);
    public abstract Task ReactionR(int stage);
    public abstract Task ReactionAD(int stage);

    /// <summary>Both listen to the clip that plays now.</summary>
    public abstract Task AwaitForComplete();
    public abstract Task AwaitForEvent(string eventName);
}
