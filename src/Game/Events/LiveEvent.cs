using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;

namespace Lumora.Events;

/// <summary>
/// The base of a kind of event. A subclass names what the event adds to the launch, to home, to the boards and to the reports, which find it through
/// <see cref="All"/>.
/// </summary>
public abstract class LiveEvent
{
    /// <summary>All kinds of events in the game. Their order decides which one comes first where several have something to show.</summary>
    public static IReadOnlyList<LiveEvent> All { get; } =
        [new BakeOffEvent(), new ButterfliesEvent(), new BasketballEvent(), new PicnicEvent(), new FlowersEvent(), new CupEvent()];

    /// <summary>
    /// The name of the event's feature in saves and settings. If <see cref="Start"/> fails, the feature stays locked until the next launch.
    /// </summary>
    public abstract string Feature { get; }
    /// <summary>The action that starts the event's manager, once in each launch.</summary>
    public abstract Action Start { get; }

    /// <summary>The actions that show something about the event at home when it begins or while it runs.</summary>
    public virtual IEnumerable<IMainPageOpeningAction> Invitations => [];
    /// <summary>The actions that show something about the event at home after it has ended.</summary>
    public virtual IEnumerable<IMainPageOpeningAction> Results => [];
    public virtual void AddButton(EventsPanel panel) { }

    /// <summary>The event's entries on the order strip. Each opening of a board asks for new ones.</summary>
    public virtual IEnumerable<StripEntry> StripEntries => [];
    /// <summary>Adds the event's mechanics to the given board, if it has any for it.</summary>
    public virtual void RegisterMechanics(GameController board) { }

    public virtual BaseLiveOpsAnalytics? Reports => null;
    /// <summary>The event's desktop notifications, which appear while the game is minimised.</summary>
    public virtual IEnumerable<BaseNotificationScheduler> Notifications => [];
    public virtual IEnumerable<DebugEntry> DebugEntries => [];
}
