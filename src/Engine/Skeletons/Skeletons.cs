namespace Engine;

internal static class Skeletons
{
    internal static void StepFrame() { }
}
