using ProtoBuf;

namespace Lumora.Merge;

/// <summary>
/// A saved state of a token, such as the web over it or the charges of a generator. The numbers of the subclasses are in every board's file, and must
/// not change.
/// </summary>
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
    // The class is not abstract only for the sake of the file reader, which creates one for a number that it does not know. The token then drops it.
    // Otherwise one such state would cost the whole board.
    private protected BaseTokenModifier() { }
}
