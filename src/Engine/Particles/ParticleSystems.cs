namespace Engine;

/// <summary>Steps the particle systems that have something to do. Stopped, finished and paused ones are not in its list.</summary>
internal static class ParticleSystems
{
    private sealed class State
    {
        public readonly List<ParticleSystem> Running = [];
        public readonly Stack<List<ParticleSystem>> Spare = [];
        public uint Plays;
    }

    internal static void Add(ParticleSystem system) => Game.Current.Part<State>().Running.Add(system);

    /// <summary>
    /// Returns a new seed for the random values each time an effect plays. The game's own random source is left alone, because an effect would
    /// otherwise change what the player wins.
    /// </summary>
    internal static uint NextSeed() => Particle.Mix(++Game.Current.Part<State>().Plays);

    internal static void StepFrame()
    {
        var running = Game.Current.Part<State>().Running;
        if (running.Count == 0)
            return;
        for (int i = 0, n = running.Count; i < n; i++)
            running[i].RunFrame();
        // The loop runs backwards, because an effect starts its own system first and those below it later, and the whole has to end last.
        for (var i = running.Count - 1; i >= 0; i--)
            running[i].EndWhenOver();
        running.RemoveAll(static s => !s.StaysListed());
    }

    /// <summary>Lends an empty list for the length of one search for particle systems, so that searches make no garbage.</summary>
    internal static List<ParticleSystem> Borrow() => Game.Current.Part<State>().Spare.TryPop(out var list) ? list : [];

    internal static void GiveBack(List<ParticleSystem> list)
    {
        list.Clear();
        Game.Current.Part<State>().Spare.Push(list);
    }
}
