using Lumora.Events;

namespace Lumora;

/// <summary>Stands for what all events have to say at this point of the page's list, one after another as their <see cref="LiveEvent.Turn"/> says.</summary>
public sealed class EventsAction : IMainPageOpeningAction
{
    public enum Words { Invitations, Results, Reminders }

    [Stored] private Words _says;

    public bool IsActive => Actions.Any(static action => action.IsActive);
    public bool PreventOther { get; private set; }

    private IEnumerable<IMainPageOpeningAction> Actions => LiveEvent.All.OrderBy(static known => known.Turn).SelectMany(Ask);

    public async Task Perform() => PreventOther = !await Actions.Walk(BasePage.GetPage<MainPage>()!.WhileOpen);

    private IEnumerable<IMainPageOpeningAction> Ask(LiveEvent known) => _says switch
    {
        Words.Invitations => known.Invitations,
        Words.Results => known.Results,
        _ => known.Reminders,
    };
}
