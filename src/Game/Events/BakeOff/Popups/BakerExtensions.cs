namespace Lumora.Events;

internal static class BakerExtensions
{
    /// <summary>The name of the animation in which the baker appears, as it is misspelled in his file.</summary>
    private const string Entrance = "appeare";
    private const string Idle = "idle";

    public static void Enter(this SkeletonAnimation baker)
    {
        baker.SetAnimation(0, Entrance, loop: false);
        baker.State.AddAnimation(0, Idle, loop: true);
    }
}
