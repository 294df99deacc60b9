namespace Lumora.Data;

/// <summary>Watches one condition of a player tag.</summary>
public abstract class ObserverTriggerHandler
{
    private bool _isFired;

    public event Action<bool>? StateChanged;

    public virtual bool IsFired
    {
        get => _isFired;
        protected set
        {
            _isFired = value;
            StateChanged.Raise(value);
        }
    }
}

/// <summary>A condition that also requires other tags. When the player gets one of them, the condition is checked again.</summary>
public abstract class BaseDependencyTriggerHandler(ObserverTriggerData data) : ObserverTriggerHandler
{
    protected ObserverTriggerData Data { get; } = data;

    public override bool IsFired
    {
        protected set
        {
            PlayerTagsDataManager.TagAdded -= OnTagAdded;
            if (value == IsFired)
                return;
            if (value && !IsAllDependenciesReceived())
                PlayerTagsDataManager.TagAdded += OnTagAdded;
            else
                base.IsFired = value;
        }
    }

    public bool IsAllDependenciesReceived() => Data.Dependencies.TrueForAll(PlayerTagsDataManager.IsTagReceived);

    protected abstract bool IsMet();
    protected void Check() => IsFired = IsMet();

    private void OnTagAdded(TagData tag) => Check();
}

/// <summary>A condition that holds while a number is at least as high as the one in the settings.</summary>
public abstract class CountTriggerHandler : BaseDependencyTriggerHandler
{
    private readonly Func<double>? _getValue;

    /// <param name="getValue">Returns the number. If it is null, because the settings cannot be read, the condition never holds.</param>
    /// <param name="subscribe">Makes sure that its argument is called whenever the number may have changed.</param>
    protected CountTriggerHandler(ObserverTriggerData data, Func<double>? getValue, Action<Action> subscribe) : base(data)
    {
        _getValue = getValue;
        if (getValue is null)
            return;
        subscribe(Check);
        Check();
    }

    protected override bool IsMet() => _getValue?.Invoke() >= Data.Count;
}

/// <summary>A condition that holds from the first time on that something happens in this run.</summary>
public abstract class OnceTriggerHandler : BaseDependencyTriggerHandler
{
    private bool _hasHappened;

    protected OnceTriggerHandler(ObserverTriggerData data, Action<Action> subscribe) : base(data) => subscribe(() =>
    {
        _hasHappened = true;
        Check();
    });

    protected override bool IsMet() => _hasHappened;
}
