namespace Lumora.Data;

/// <summary>Watches whether one thing is true of the player.</summary>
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

/// <summary>It also waits until the player has certain other tags, and then looks again whether its own condition still holds.</summary>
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

/// <summary>Holds while a number has reached the one in the settings.</summary>
public abstract class CountTriggerHandler : BaseDependencyTriggerHandler
{
    private readonly Func<double>? _getValue;

    /// <param name="getValue">None when the settings cannot be read: then it never holds.</param>
    /// <param name="subscribe">Has the check called whenever the number may have changed.</param>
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

/// <summary>Holds from the first time on that something happens in this run.</summary>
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
