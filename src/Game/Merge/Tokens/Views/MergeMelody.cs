namespace Lumora.Merge;

/// <summary>
/// The sounds of merging. Equal things that merge in quick succession do not sound alike: each rises by another step of
/// the scale, in tune with the music.
/// </summary>
internal static class MergeMelody
{
    private const double Quick = 1;
    private const int Highest = 4;

    /// <summary>Those of the present level, by their step.</summary>
    private static readonly SoundClip?[] Risen = new SoundClip?[Highest + 1];
    private static int _level, _step;
    private static double _last = double.MinValue;

    public static void Play(int level)
    {
        if (Token.MergeSound(level) is not { } sound)
            return;
        if (level != _level)
            Forget();
        _step = level == _level && Clock.RealTime - _last < Quick ? Math.Min(_step + 1, Highest) : 0;
        (_level, _last) = (level, Clock.RealTime);

        (_step == 0 ? sound : Rise(sound, _step)).PlaySound();
        if (_step < Highest)
            Rise(sound, _step + 1).Prepare();
    }

    private static SoundClip Rise(SoundClip sound, int step) =>
        Risen[step] ??= SoundClip.FromRecipe(sound.Name, $$"""{ "from": "Merge/{{sound.Name}}", "climb": {{step}} }""");

    private static void Forget()
    {
        foreach (var sound in Risen)
            sound?.Free();
        Array.Clear(Risen);
    }
}
