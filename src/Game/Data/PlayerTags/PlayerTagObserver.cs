namespace Lumora.Data;

public abstract class BaseDataObserver
{
    private bool _isEnabled;

    /// <summary>Also when it stays as it was.</summary>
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

/// <summary>Whether one tag is due. What takes it back is stronger than what gives it.</summary>
public sealed class PlayerTagObserver(BasePlayerTagObserverData data) : BaseDataObserver
{
    private readonly ObserverTriggerHandler? _enableHandler = ObserverTriggerHandlersFactory.GetHandler(data.EnableTriggerData);
    private readonly ObserverTriggerHandler? _disableHandler = ObserverTriggerHandlersFactory.GetHandler(data.DisableTriggerData);

    public bool IsEnableHandlerFired => _enableHandler is { IsFired: true };
    public bool IsDisableHandlerFired => _disableHandler is { IsFired: true };

    /// <param name="isAlreadyInited">She has brought the tag along from an earlier launch.</param>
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
