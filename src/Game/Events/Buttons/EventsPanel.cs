namespace Lumora.Events;

/// <summary>The events that run, a button each.</summary>
public sealed class EventsPanel : HomePanel
{
    public void SetAlignment(AlignmentVertical alignment) => Layout.SetAlignment(alignment);

    public override void Initialization()
    {
        base.Initialization();
        foreach (var known in LiveEvent.All)
            known.AddButton(this);
    }

    /// <summary>For one whose look comes with the event.</summary>
    public void Add<T>(Func<bool> isOn) where T : EventContentButton => Add<T>(isOn, static button => button.SetData());
}
