namespace Lumora.Playthrough;

/// <summary>What the playthrough knows of one page, popup or box. Each class below <see cref="KnownScreen{T}"/> is found by itself, and the tour
/// fails for a view that has none.</summary>
public abstract class KnownScreen
{
    public static IReadOnlyList<KnownScreen> All { get; } = OneOfEach.Below<KnownScreen>();

    public abstract Type View { get; }

    public static KnownScreen? Of(Type view) => All.FirstOrDefault(screen => screen.View == view);

    /// <summary>The player's next move while the view is open.</summary>
    public abstract Task Play(SensiblePlayer she, View view);

    /// <summary>Where the open view differs from the game's state. After a moment without any input there must be nothing to list.</summary>
    public virtual IEnumerable<string> Disorder() => [];

    /// <summary>Goes to the view from the main page of a profile that has been played, and takes its pictures. The tour finds the way back.</summary>
    public abstract Task Show(Tour tour);
}
