namespace Lumora.House;

/// <summary>Plays sounds and glitter for what the player has just paid for.</summary>
public static class RoomFlourish
{
    /// <summary>The z of the glitter, which lies before all that a room holds and behind its pins.</summary>
    private const float Depth = -8;

    public static void Sweep(Vector3 place)
    {
        Sounds.Home.room_sweep.PlaySound();
        VFX.Get<BasePoolableVfxView>("RoomSweepVfx")?.Play(place with { Z = Depth });
    }

    /// <summary>Plays glitter and a bounce for a piece of furniture that was only tried and now stays.</summary>
    public static Task Settle(SelectableRoomObject piece, int option)
    {
        if (piece.GetSprite(option) is not { } picture)
            return Task.CompletedTask;
        VFX.Get<BasePoolableVfxView>("RoomFurnishVfx")?.Play(picture.Transform.Position with { Z = Depth });
        return FurnitureChangeAnimation.Setup(piece.SkinObjects[option].SceneObject, piece switch
        {
            { StaysInPlace: true } => FurnitureAnimationType.None,
            { Type: RoomObjectType.Hanging } => FurnitureAnimationType.Hanging,
            { Type: RoomObjectType.Heavy } => FurnitureAnimationType.Solid,
            _ => FurnitureAnimationType.Soft,
        });
    }
}
