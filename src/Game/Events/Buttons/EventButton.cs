namespace Lumora.Events;

/// <summary>When an event has its button on the main page, and how that is filled.</summary>
public sealed class EventButton
{
    private readonly Func<bool> _isOn;
    private readonly Action<HomeColumn, Element> _add;
    private readonly Action<HomeColumn> _remove;

    private bool _isHere;

    private EventButton(Func<bool> isOn, Action<HomeColumn, Element> add, Action<HomeColumn> remove) => (_isOn, _add, _remove) = (isOn, add, remove);

    /// <summary>For one whose look comes with the event.</summary>
    /// <param name="isOn">Asked in each frame.</param>
    /// <param name="timeLeft">None for what has no end in sight.</param>
    public static EventButton For<T>(Func<bool> isOn, Func<TimeSpan?> timeLeft) where T : EventContentButton => For<T>(isOn, timeLeft, static button => button.SetData());

    public static EventButton For<T>(Func<bool> isOn, Func<TimeSpan?> timeLeft, Func<T, Task> bind) where T : ListElement, IHomeButton => new(
        isOn,
        (column, owner) => column.Add(owner, new(HomeRank.Kind.Event, timeLeft() is { Ticks: > 0 } left ? left : null), isOn, bind).Forget(),
        static column => column.Remove<T>(animated: true).Forget());

    /// <summary>Brings the button or takes it away, if that has changed.</summary>
    public void Update(HomeColumn column, Element owner)
    {
        if (_isOn() == _isHere)
            return;
        _isHere = !_isHere;
        if (_isHere)
            _add(column, owner);
        else
            _remove(column);
    }
}
