namespace Lumora;

/// <summary>Runs a task after a delay in seconds of game time, and completes when the task does.</summary>
public static class DelayedTask
{
    public static async Task Run(float delay, Func<Task> action)
    {
        await Wait.Seconds(delay, Game.Running);
        await action();
    }
}
