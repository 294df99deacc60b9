namespace Lumora.Playthrough;

/// <summary>
/// What the playthrough knows of one page, popup or box. A class below <see cref="KnownScreen{T}"/> is found by itself;
/// the tour fails for a view that has none.
/// </summary>
public abstract class KnownScreen
{
    public static IReadOnlyList<KnownScreen> All { get; } = OneOfEach.Below<KnownScreen>();

    public abstract Type View { get; }

    public static KnownScreen? Of(Type view) => All.FirstOrDefault(screen => screen.View == view);

    /// <summary>Her next move while the view has her eye.</summary>
    public abstract Task Play(SensiblePlayer she, View view);

    /// <summary>Where what the open view shows differs from the game's state. Left alone, it must soon have nothing to say.</summary>
    public virtual IEnumerable<string> Disorder() => [];

    /// <summary>From the main page of a profile that has been played: goes there and takes its pictures. She finds the way back.</summary>
    public abstract Task Show(Tour tour);
}
