namespace Lumora.Story;

/// <summary>
/// The animations that a scene can ask of one figure or of all its figures. Stage 0 is the choice of the outfit. A task whose clip is replaced ends
/// as cancelled.
/// </summary>
public abstract class BaseStageAnimation : Component
{
    public abstract void Init();
    public abstract Task TransitionToStage(int stage);
    /// <summary>Plays the intro of a stage.</summary>
    /// <param name="afterRestart">Whether the first clip begins with a hard cut.</param>
    public abstract Task Intro(int stage, bool afterRestart);

    public Task ActionL(int stage) => ActionL(stage, null);
    public Task ActionR(int stage) => ActionR(stage, null);
    public Task ActionAD(int stage) => ActionAD(stage, null);

    /// <summary>Plays the left answer, and calls <paramref name="action"/> at every event "reaction" of its clip.</summary>
    public abstract Task ActionL(int stage, Action? action);
    public abstract Task ActionR(int stage, Action? action);
    public abstract Task ActionAD(int stage, Action? action);

    public abstract Task ReactionL(int stage);
    public abstract Task ReactionR(int stage);
    public abstract Task ReactionAD(int stage);

    /// <summary>Waits until the clip that plays now has completed.</summary>
    public abstract Task AwaitForComplete();
    /// <summary>Waits for an event of the clip that plays now.</summary>
    public abstract Task AwaitForEvent(string eventName);
}
