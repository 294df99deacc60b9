using Lumora.Events;

namespace Lumora;

/// <summary>Runs the opening actions of all events, one after another, at this point of the main page's list.</summary>
public sealed class EventsAction : IMainPageOpeningAction
{
    /// <summary>Whether to show the results of events that have ended. Otherwise it shows the invitations to those that begin.</summary>
    [Stored] private bool _results;

    public bool IsActive => Actions.Any(static action => action.IsActive);
    public bool PreventOther { get; private set; }

    private IEnumerable<IMainPageOpeningAction> Actions => LiveEvent.All.SelectMany(known => _results ? known.Results : known.Invitations);

    public async Task Perform() => PreventOther = !await Actions.Walk(BasePage.GetPage<MainPage>()!.WhileOpen);
}
