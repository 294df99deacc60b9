namespace Engine;

/// <summary>
/// Most of the start goes into first times: libraries are loaded, classes looked through, code is compiled. Other
/// threads get that done while the main one waits for its window. Nothing here may need a running game.
/// </summary>
public static class WarmUp
{
    private const string Sound = """{ "volume": 1, "room": {}, "voices": [{ "notes": "C4", "volume": 1 }] }""";

    private static ReadOnlySpan<byte> Picture => """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8" stroke-linejoin="round" stroke-linecap="round">
        <defs><linearGradient id="l"><stop stop-color="#fff"/><stop offset="1" stop-opacity=".5"/></linearGradient>
        <radialGradient id="r" href="#l"/><clipPath id="c"><rect width="7" height="7" rx="1"/></clipPath><path id="p" d="M1 1h5q1 2 0 4a3 3 0 0 1-5 0z"/></defs>
        <g clip-path="url(#c)" opacity=".9" transform="rotate(5)"><use href="#p" fill="url(#l)" stroke="#123" stroke-width=".5"/>
        <circle cx="4" cy="4" r="2" fill="url(#r)"/><ellipse cx="4" cy="4" rx="2" ry="1" fill="none" stroke="#fff"/></g></svg>
        """u8;

    /// <param name="more">The game's own. Each runs beside the others.</param>
    public static void Begin(params IEnumerable<Action> more)
    {
        foreach (var step in more.Prepend(ReadJson).Prepend(MeetClasses).Prepend(DrawPicture))
            Task.Run(step).ContinueWith(static failed => Console.Error.WriteLine(failed.Exception), TaskContinuationOptions.OnlyOnFaulted);
    }

    private static void DrawPicture() => VectorPicture.Read(nameof(WarmUp), Picture.ToArray(), nameof(WarmUp)).Take(1);

    private static void ReadJson()
    {
        JsonText.Parse(Sound, nameof(WarmUp));
        _ = SoundRecipe.Read(Sound).Length;
    }

    private static void MeetClasses()
    {
        foreach (var type in KnownTypes.All().Where(static type => type.IsAssignableTo(typeof(EngineObject))))
        {
            StoredFields.Of(type);
            if (type.IsAssignableTo(typeof(Component)))
                ComponentTraits.Of(type);
        }
    }
}
