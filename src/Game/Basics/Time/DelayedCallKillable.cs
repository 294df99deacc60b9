namespace Lumora;

/// <summary>A delayed call that can be cancelled, or made at once.</summary>
public sealed class DelayedCallKillable
{
    private readonly Action? _action;
    private readonly Routine _call;

    private DelayedCallKillable(float delay, Action? action)
    {
        _action = action;
        _call = DelayedCall.Run(delay, action);
    }

    public static DelayedCallKillable Run(float delay, Action? action) => new(delay, action);

    public void Kill(bool invokeAction)
    {
        if (invokeAction)
            _action?.Invoke();
        DelayedCall.Stop(_call);
    }
}
