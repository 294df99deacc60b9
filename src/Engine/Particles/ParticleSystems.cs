namespace Engine;

/// <summary>The systems that have something to do. Stopped, finished and paused ones are not here.</summary>
internal static class ParticleSystems
{
    private sealed class State
    {
        public readonly List<ParticleSystem> Running = [];
        public readonly Stack<List<ParticleSystem>> Spare = [];
        public uint Plays;
    }

    internal static void Add(ParticleSystem system) => Game.Current.Part<State>().Running.Add(system);

    /// <summary>Another one for each play. The game's own random source is left alone, or an effect would change what the player wins.</summary>
    internal static uint NextSeed() => Particle.Mix(++Game.Current.Part<State>().Plays);

    internal static void StepFrame()
    {
        var running = Game.Current.Part<State>().Running;
        if (running.Count == 0)
            return;
        for (int i = 0, n = running.Count; i < n; i++)
            running[i].RunFrame();
        // From behind, because an effect starts its own system first and those below it later: the whole ends last.
        for (var i = running.Count - 1; i >= 0; i--)
            running[i].EndWhenOver();
        running.RemoveAll(static s => !s.StaysListed());
    }

    /// <summary>A list for the length of one search.</summary>
    internal static List<ParticleSystem> Borrow() => Game.Current.Part<State>().Spare.TryPop(out var list) ? list : [];

    internal static void GiveBack(List<ParticleSystem> list)
    {
        list.Clear();
        Game.Current.Part<State>().Spare.Push(list);
    }
}
