namespace Lumora;

/// <summary>Starts a flow after scaled seconds; done when the flow is.</summary>
public static class DelayedTask
{
    public static async Task Run(float delay, Func<Task> action)
    {
        await Wait.Seconds(delay, Game.Running);
        await action();
    }
}
