namespace Lumora.Events;

/// <summary>The look of an event's popup. The popup decides what its way back does.</summary>
public abstract class BaseEventBackButtonContent : Component
{
    /// <summary>None in a popup that has another way out.</summary>
    [Stored] private BaseButton? _backButton;

    public event Action? BackClick;

    public BaseButton? BackButton => _backButton;

    protected override void OnWake() => _backButton?.Click += OnBackClicked;
    protected override void OnDestroy() => _backButton?.Click -= OnBackClicked;

    protected void OnBackClicked() => BackClick.Raise();
}
