namespace Lumora.Events;

/// <summary>Base class of the content of an event's popup, with an optional back button. The popup decides what the button does.</summary>
public abstract class BaseEventBackButtonContent : Component
{
    /// <summary>The button that leads back. Null in a popup that has another way out.</summary>
    [Stored] private BaseButton? _backButton;

    public event Action? BackClick;

    public BaseButton? BackButton => _backButton;

    protected override void OnWake() => _backButton?.Click += OnBackClicked;
    protected override void OnDestroy() => _backButton?.Click -= OnBackClicked;

    protected void OnBackClicked() => BackClick.Raise();
}
