using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;

namespace Lumora.Events;

/// <summary>
/// One kind of event, as the rest of the game knows it. Its folder says here what it brings to the start, to home, to the boards and to the
/// reports; those only ask <see cref="All"/>.
/// </summary>
public abstract class LiveEvent
{
    /// <summary>In this order they are asked. Where two are equal otherwise, as buttons that end at the same moment, the first stands first.</summary>
    public static IReadOnlyList<LiveEvent> All { get; } =
        [new BakeOffEvent(), new ButterfliesEvent(), new BasketballEvent(), new PicnicEvent(), new FlowersEvent(), new CupEvent()];

    /// <summary>As it stands in saves and in the configuration. It stays closed in a run in which <see cref="Start"/> has failed.</summary>
    public abstract string Feature { get; }
    /// <summary>Once a run, with the other managers.</summary>
    public abstract Action Start { get; }

    /// <summary>Of several that have something to say at home the lowest goes first, and the others may have to wait for the next visit.</summary>
    public virtual int Turn => int.MaxValue;
    /// <summary>What it says there when it begins. All these are made anew whenever the page asks.</summary>
    public virtual IEnumerable<IMainPageOpeningAction> Invitations => [];
    /// <summary>How it has ended.</summary>
    public virtual IEnumerable<IMainPageOpeningAction> Results => [];
    /// <summary>What can wait for a visit in which nobody else has anything to say.</summary>
    public virtual IEnumerable<IMainPageOpeningAction> Reminders => [];
    public virtual void AddButton(EventsPanel panel) { }

    /// <summary>Beside the orders, new ones for each opening of a board.</summary>
    public virtual IEnumerable<StripEntry> StripEntries => [];
    /// <summary>What it adds to the given board, if anything.</summary>
    public virtual void RegisterMechanics(GameController board) { }

    public virtual BaseLiveOpsAnalytics? Reports => null;
    /// <summary>What comes beside the system's clock while the game is minimised.</summary>
    public virtual IEnumerable<BaseNotificationScheduler> Notifications => [];
    public virtual IEnumerable<DebugEntry> DebugEntries => [];
}
