namespace Engine;

internal static class ParticleSystems
{
    internal static void StepFrame() { }
}
