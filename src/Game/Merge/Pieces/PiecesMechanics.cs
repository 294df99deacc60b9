namespace Lumora.Merge;

/// <summary>The rules of pieces. They merge like plain tokens, and two that can merge no further join into a token of another chain.</summary>
public sealed class PiecesMechanics : BaseMergeMechanic
{
    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<PiecesTokenModifier, TokenPieces>("TokenPieces");
        Game.DropEventSender.Subscribe(new ModifierTypeCheckListener<WrapperCellGameSender, PiecesTokenModifier>(OnPiecesDropped));
        Game.HoverEnterEventSender.Subscribe(new ModifierTypeCheckListener<WrapperCellGameSender, PiecesTokenModifier>(OnPiecesHoverEnter));
    }

    /// <summary>
    /// Returns the token that two pieces join into. Null when they merge like plain tokens, do not fit together, or the catalogue lacks the result.
    /// </summary>
    private static BaseTokenConfig? Joined(TokenWrapper piece, TokenWrapper other) =>
        other != piece && !other.IsDisabled && other.Token is TokenPieces twin && twin.Equals(piece.Token) && !piece.CanUpgrade(other)
            ? TokensConfig.GetConfig(twin.NextTokenType, 1) : null;

    private static void OnPiecesHoverEnter(WrapperCellGameSender sender, BaseGameEventParam? param)
    {
        if (sender.Cell?.TokenWrapper is { } other && other != sender.Wrapper && (sender.Wrapper.CanUpgrade(other) || Joined(sender.Wrapper, other) is not null))
            other.UpgradeHint(isYellow: true);
    }

    private void OnPiecesDropped(WrapperCellGameSender sender, BaseGameEventParam? param)
    {
        if (sender.Cell is not { TokenWrapper: { } other } cell || Joined(sender.Wrapper, other) is not { } whole)
        {
            Game.RegularMerge(sender.Wrapper, sender.Cell);
            return;
        }
        var position = other.Position;
        other.StopUpgradeHint(force: true);
        using var change = Game.Grid.ChangeTogether();
        Game.Grid.Release(sender.Wrapper, other);
        Game.Grid.PlayEffect("MergeSparkleVfx", position - Vector3.UnitZ);
        Game.Grid.Spawn(cell.I, cell.J, whole, position, fromParent: false);
        Game.SelectedToken = null;
    }
}
