namespace Lumora.Merge;

/// <summary>The obstacle that throws waste into the free cell closest to it.</summary>
public sealed class TokenCrazyCan : TokenObstacle
{
    /// <summary>The time from the start of the throwing animation until the waste leaves the can, in seconds.</summary>
    private const float ThrowTime = 0.66f;
    /// <summary>The length of the throwing animation, in seconds.</summary>
    private const float ClipTime = 1.76f;

    private static readonly Vector3 Lid = new(0, 0.65f, 0);

    public override bool IsActivatingSuitable(Cell cell) => base.IsActivatingSuitable(cell) && !Grid.IsAnythingLanding && Grid.HasFree();

    protected override async Task Act(Cell cell, ObstacleWasteParam waste)
    {
        using var busy = new HolderHold(Wrapper);
        var target = Grid.GetClosestFree(I, J)!;
        SpendCharge(ClipTime);
        var thrown = Grid.Spawn(target.I, target.J, waste.CreateData(), Transform.Position + Lid, ThrowTime, fromParent: false);
        DelayedCall.Run(this, ThrowTime, static () => Sounds.Merge.m_obj_add.PlaySound());
        if (Animation == null)
            return;
        using var held = new HolderHold(thrown);
        await Perform("Spawn");
    }
}
