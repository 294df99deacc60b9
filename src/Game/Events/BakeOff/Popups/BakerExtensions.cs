namespace Lumora.Events;

internal static class BakerExtensions
{
    /// <summary>The names of the baker's animations, as they are spelled in his file.</summary>
    private const string Entrance = "appeare", Idle = "idle";

    public static void Enter(this SkeletonAnimation baker)
    {
        baker.SetAnimation(0, Entrance, loop: false);
        baker.State.AddAnimation(0, Idle, loop: true);
    }
}
