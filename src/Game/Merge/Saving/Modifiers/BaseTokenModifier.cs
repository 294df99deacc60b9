using ProtoBuf;

namespace Lumora.Merge;

/// <summary>The saved state of one kind of token. The tags stand in every board file.</summary>
[ProtoContract]
[ProtoInclude(500, typeof(ParentTokenModifier))]
[ProtoInclude(501, typeof(LootBoxTokenModifier))]
[ProtoInclude(502, typeof(ConsumableTokenModifier))]
[ProtoInclude(503, typeof(BoosterTokenModifier))]
[ProtoInclude(504, typeof(HiddenTokenModifier))]
[ProtoInclude(505, typeof(BoxedTokenModifier))]
[ProtoInclude(506, typeof(LockedTokenModifier))]
[ProtoInclude(507, typeof(BubbleTokenModifier))]
[ProtoInclude(508, typeof(EaterTokenModifier))]
[ProtoInclude(509, typeof(DisposableParentTokenModifier))]
[ProtoInclude(510, typeof(AutoParentTokenModifier))]
[ProtoInclude(511, typeof(FireworkTokenModifier))]
[ProtoInclude(512, typeof(PowerupBoxTokenModifier))]
[ProtoInclude(513, typeof(PiecesTokenModifier))]
[ProtoInclude(514, typeof(BasketTokenModifier))]
[ProtoInclude(515, typeof(PlayerLevelLockTokenModifier))]
[ProtoInclude(516, typeof(RecyclerTokenModifier))]
[ProtoInclude(517, typeof(ObstacleTokenModifier))]
[ProtoInclude(518, typeof(ObstacleWasteTokenModifier))]
[ProtoInclude(519, typeof(CleanerTokenModifier))]
[ProtoInclude(520, typeof(DustBubbleTokenModifier))]
[ProtoInclude(521, typeof(IceCubeTokenModifier))]
[ProtoInclude(522, typeof(PickTokenBoxModifier))]
public class BaseTokenModifier
{
    // Not abstract for the file reader alone: it makes one for a tag it does not know, which the token then drops.
    // Otherwise one such state would cost the whole board.
    private protected BaseTokenModifier() { }
}
