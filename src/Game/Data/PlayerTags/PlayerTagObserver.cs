namespace Lumora.Data;

public abstract class BaseDataObserver
{
    private bool _isEnabled;

    /// <summary>Raised each time the state is set, even if it stays the same.</summary>
    public event Action<BaseDataObserver, bool>? StateChanged;

    public bool IsEnabled
    {
        get => _isEnabled;
        protected set
        {
            _isEnabled = value;
            StateChanged.Raise(this, value);
        }
    }
}

/// <summary>Decides whether the player has one tag. The condition that takes it away is stronger than the one that gives it.</summary>
public sealed class PlayerTagObserver(BasePlayerTagObserverData data) : BaseDataObserver
{
    private readonly ObserverTriggerHandler? _enableHandler = ObserverTriggerHandlersFactory.GetHandler(data.EnableTriggerData);
    private readonly ObserverTriggerHandler? _disableHandler = ObserverTriggerHandlersFactory.GetHandler(data.DisableTriggerData);

    public bool IsEnableHandlerFired => _enableHandler is { IsFired: true };
    public bool IsDisableHandlerFired => _disableHandler is { IsFired: true };

    /// <param name="isAlreadyInited">Whether the player already has the tag from an earlier launch.</param>
    public void Init(bool isAlreadyInited)
    {
        _enableHandler?.StateChanged += isFired =>
        {
            if (!IsDisableHandlerFired)
                IsEnabled = isFired;
        };
        _disableHandler?.StateChanged += isFired => IsEnabled = !isFired && IsEnableHandlerFired;
        IsEnabled = !IsDisableHandlerFired && (isAlreadyInited || IsEnableHandlerFired);
    }
}
