using Lumora.Events;

namespace Lumora;

/// <summary>Stands for what all events have to say at this point of the page's list, one after another.</summary>
public sealed class EventsAction : IMainPageOpeningAction
{
    /// <summary>How they have ended, or else what begins.</summary>
    [Stored] private bool _results;

    public bool IsActive => Actions.Any(static action => action.IsActive);
    public bool PreventOther { get; private set; }

    private IEnumerable<IMainPageOpeningAction> Actions => LiveEvent.All.SelectMany(known => _results ? known.Results : known.Invitations);

    public async Task Perform() => PreventOther = !await Actions.Walk(BasePage.GetPage<MainPage>()!.WhileOpen);
}
