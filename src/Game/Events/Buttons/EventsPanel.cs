namespace Lumora.Events;

/// <summary>The column at home with a button for each event that runs.</summary>
public sealed class EventsPanel : HomePanel
{
    public void SetAlignment(AlignmentVertical alignment) => Layout.SetAlignment(alignment);

    public override void Initialization()
    {
        base.Initialization();
        foreach (var known in LiveEvent.All)
            known.AddButton(this);
    }

    /// <summary>Adds the button of an event whose look is downloaded with the event.</summary>
    public void Add<T>(Func<bool> isOn) where T : EventContentButton => Add<T>(isOn, static button => button.SetData());
}
