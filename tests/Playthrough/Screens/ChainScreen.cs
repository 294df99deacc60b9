using Lumora.Merge;

namespace Lumora.Playthrough;

/// <summary>The box that shows a token's chain. The player only looks at it.</summary>
public sealed class ChainScreen : KnownScreen<TokenInfoMessageBox>
{
    public override async Task Show(Tour tour)
    {
        var she = tour.She;
        await she.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        var board = GameService.CurrentGameContainer.GameController!;
        await she.Tap(board.Grid.Holders.First(static holder => holder.Token is TokenLocked or { TokenData.Modifier: null, TokenConfig.Parent: not null }).DragElement);
        await Wait.Seconds(0.5, Game.Running);
        await she.Tap(board.InfoPanel.InfoButton);
        await tour.Picture<MergePage>("tooltip");

        TokenInfoMessageBox.Show(TokenType.CoffeeToGo, 2);
        await tour.Picture<TokenInfoMessageBox>("thing");
        await she.Hand.Tap("Generator/Item");
        await Wait.Seconds(1, Game.Running);
        await tour.Picture<TokenInfoMessageBox>("generator");
    }
}
