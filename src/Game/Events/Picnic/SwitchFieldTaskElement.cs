using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The button on the order strip that leads from the main board to the event's board, and back.</summary>
public sealed class SwitchFieldTaskElement : ListElement, ITaskVisibilityLevel, IClickable, IPressable, Velmoran.ObjectPool.IReleasable
{
    public const string PoolKey = "SwitchFieldTaskElement";
    private static readonly Vector2 DefaultSwitchPosition = new(0.58f, -0.93f), EventSwitchPosition = new(0.9f, -0.37f);

    [Stored] private Image _icon = null!;
    [Stored] private Transform _switch = null!;
    [Stored] private SceneObject _timerObject = null!;
    [Stored] private Text _timerText = null!;
    /// <summary>Animates the button when it is pressed. The hidden state of the animation is the pressed look.</summary>
    [Stored] private BaseUiAnimation _pressAnimations = null!;
    [Stored] private Sprite _mainFieldSprite = null!;
    /// <summary>The picture on the button that leads to the event's board, if the event brings none of its own.</summary>
    [Stored] private Sprite _eventFieldSprite = null!;

    private bool _isEventButton;

    public float VisibilityLevel => 2.9f;

    /// <param name="isEventField">Whether the button stands on the event's board, and so leads back to the main one.</param>
    public void Init(bool isEventField)
    {
        _isEventButton = !isEventField;
        _pressAnimations.Show();
        _timerObject.SetActive(_isEventButton);
        _switch.LocalPosition = new(_isEventButton ? EventSwitchPosition : DefaultSwitchPosition, _switch.LocalPosition.Z);
        _icon.Sprite = _isEventButton ? AdditionalGridEventDataManager.CurrentContent?.SwitchButtonSprite ?? _eventFieldSprite : _mainFieldSprite;
        _icon.SetNativeSize();
        if (!_isEventButton)
            return;
        OnTimerTicked(AdditionalGridEventDataManager.TimeLeft);
        AdditionalGridEventDataManager.TimerTicked += OnTimerTicked;
    }

    public void OnClick()
    {
        if (_isEventButton)
            TransitionManager.OpenPageBehindFade<EventMergePage>();
        else
            TransitionManager.OpenPageBehindFade<MergePage>();
    }

    public void OnDown(InputPoint point) => _pressAnimations.DoHide(0).Forget();
    public void OnUp(InputPoint point) => _pressAnimations.DoShow(0).Forget();
    public void OnReleased() => AdditionalGridEventDataManager.TimerTicked -= OnTimerTicked;

    private void OnTimerTicked(TimeSpan timeLeft) => _timerText.Value = timeLeft.ToTimerText();
}
