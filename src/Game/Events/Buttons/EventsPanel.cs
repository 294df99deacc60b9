namespace Lumora.Events;

/// <summary>Hands the buttons of the events that run to the main page's column.</summary>
public sealed class EventsPanel : Element
{
    [Stored] private HomeColumn _column = null!;

    private EventButton[] _buttons = [];

    public void SetAlignment(AlignmentVertical alignment) => _column.SetAlignment(alignment);

    /// <summary>From here on buttons come and go with their events.</summary>
    public void Initialization()
    {
        DeInitialization();
        _buttons = [.. LiveEvent.All.Select(static known => known.Button).OfType<EventButton>()];
        OnUpdate();
    }

    public void DeInitialization()
    {
        _buttons = [];
        _column.Clear(this);
    }

    protected override void OnUpdate()
    {
        foreach (var button in _buttons)
            button.Update(_column, this);
    }
}
