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
    /// <summary>In this order they are asked.</summary>
    public static IReadOnlyList<LiveEvent> All { get; } =
        [new BakeOffEvent(), new ButterfliesEvent(), new BasketballEvent(), new PicnicEvent(), new FlowersEvent(), new CupEvent()];

    /// <summary>As it stands in saves and in the configuration. It stays closed in a run in which <see cref="Start"/> has failed.</summary>
    public abstract string Feature { get; }
    /// <summary>Once a run, with the other managers.</summary>
    public abstract Action Start { get; }

    /// <summary>What it says at home when it begins, and while it runs.</summary>
    public virtual IEnumerable<IMainPageOpeningAction> Invitations => [];
    /// <summary>How it has ended.</summary>
    public virtual IEnumerable<IMainPageOpeningAction> Results => [];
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
