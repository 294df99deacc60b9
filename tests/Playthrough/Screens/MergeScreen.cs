/*
 * Ties the merge board to the playthrough. Play decides whether the player leaves the board for a
 * story, the house, a mission, an offer or the shop, and otherwise hands the move to BoardPlay.
 * Show pictures selections, lent tokens, an order and the boosters, and Disorder compares what is
 * on the board with the saved data behind it.
 */
using Lumora.Merge;

namespace Lumora.Playthrough;

public sealed class MergeScreen : KnownScreen<MergePage>
{
    /// <summary>
    /// Looked up at each use, so it follows the current game container. It must be used only while
    /// a board exists.
    /// </summary>
    private static GameController Board => GameService.CurrentGameContainer.GameController!;
    private static MetaMergeNotificationViewsHandler Invitations => Board.GetMechanics<TasksMechanics>()!.NotificationViewsHandler!;

    public override async Task Show(Tour tour)
    {
        var she = tour.She;
        await she.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        await tour.Picture<MergePage>();

        (string Name, Func<TokenWrapper, bool> Is)[] selections =
        [
            ("generator", static holder => holder.Token is GeneratorToken),
            ("thing", static holder => holder.TokenData is { Modifier: null, Level: > 1 }),
            ("web", static holder => holder.Token is TokenLocked),
        ];
        // Only holders with J below the minimum grid height are considered, and a selection
        // without a match gets no picture.
        foreach (var (name, isWanted) in selections)
            if (Board.Grid.Holders.Where(static holder => holder.J < MergeGrid.MinGridHeight).FirstOrDefault(isWanted) is { } holder)
            {
                await she.Tap(holder.DragElement);
                await tour.Picture<MergePage>(name);
            }

        await ShowObstacles(tour);
        await ShowBoxes(tour);

        // Plays on until an order can be pictured as completed. Running out of energy ends the
        // wait too, since the player might otherwise not get there.
        await she.PlayUntil(static () => Board.GetMechanics<TasksMechanics>()!.TaskList.TaskListElements.Exists(static card => card.IsCompleted) || !Board.MergeDataManager.EnergyController.HasEnergy);
        await tour.Picture<MergePage>("order");
        await BoostersTour.Show(tour, Board);
        await she.Hand.Scroll(Player.PlaceOf(Board.Grid.ListView.Object), -20);
        await tour.Picture<MergePage>("below");
    }

    public override IEnumerable<string> Disorder()
    {
        // Empty cells pass. A token must know its own cell, be active and draggable, and rest in
        // place.
        foreach (var cell in Board.Grid.AllCells)
            if (cell.TokenWrapper is { } holder && !(holder.Index == (cell.I, cell.J) && holder.Object.Active && holder.DragEnabled && RestsOn(holder.Token.Transform, cell)))
                yield return $"the token on {cell.I},{cell.J} is out of place or out of reach";
        // Compared as sets, so the order in which either side lists its tokens doesn't matter.
        if (!Board.Grid.GetTokensData().ToHashSet().SetEquals(Board.MergeDataManager.GetTokens()))
            yield return "the board differs from its save";
        if (Board.MergeDataManager.GetTokens().Any(Board.MergeDataManager.IsInStorage) || Board.GetMechanics<StorageMechanics>()!.Storage is { IsOpened: true })
            yield return "the storage is open, or holds a token of the board";

        var cards = Board.GetMechanics<TasksMechanics>()!.TaskList.TaskListElements;
        if (!cards.Select(static card => card.Data).ToHashSet().SetEquals(Board.TaskGenerationSystem.DataManager.GetTasks()))
            yield return "the cards differ from the orders";
        // A card is also reported if its click is still pending, besides one whose completed mark
        // disagrees with what the board can deliver.
        foreach (var card in cards.Where(static card => card.CollectClicked || card.IsCompleted != Board.TaskCanBeClaimed(card)))
            yield return $"the card for {string.Join(" + ", card.Items)} misjudges the board";
        var strip = Board.GetMechanics<TasksMechanics>()!.TaskList;
        // The strip stands at exactly 2 while there are notifications and at 0 otherwise, so one
        // caught sliding at 1.5 is reported. The check therefore needs a board at rest.
        if (strip.LocalPosition.X != (Board.MetaMergeNotificationViewsHolder.ThereAreAliveNotifications ? 2 : 0))
            yield return "the strip is not where the post leaves it";
        // Works both ways: an invitation without a waiting chat is as wrong as a waiting chat
        // without an invitation.
        if (Data.ConstantsConfig.IsDefaultFlow && (Invitations.ChatNotification != null) != (ItemNotificationManager.Chat.Amount > 0))
            yield return "the invitation to the phone differs from its badge";

        // A token 0.03 from its cell passes and one 0.06 away does not. The scale and depth checks
        // catch a token that is still growing or lifted.
        static bool RestsOn(Transform token, Cell cell) =>
            Vector2.Distance(token.Position.AsVector2(), cell.Transform.Position.AsVector2()) < 0.05f && MathF.Abs(token.LocalScale.X - 1) < 0.01f && token.LocalPosition.Z == 0;
    }

    protected override Task Play(SensiblePlayer she, MergePage view)
    {
        she.Diary.Count(Deeds.BoardSeen);
        // A story goes before the house when both are worth the way. The notification on the board
        // is the short way there; if it is missing or hidden, or the strip can't be updated, the
        // player takes the home button.
        if ((StoryPlay.IsWorthTheWay(she) || HousePlay.IsWorthTheWay(she)) && !SensiblePlayer.IsHeldUp)
        {
            var invitation = StoryPlay.IsWorthTheWay(she) ? Invitations.ChatNotification : Invitations.DecorNotification;
            if (invitation is not { Button.Object.Active: true } || !Board.GetMechanics<TasksMechanics>()!.CanBeUpdated)
                return she.Follow(view.HomeButton);
            she.Diary.Count($"{invitation.Type} invitation followed");
            return she.Follow(invitation.Button);
        }
        if (MissionPlay.IsDue(she) && view.HomeButton.Object.Active && !SensiblePlayer.IsHeldUp)
            return she.Follow(view.HomeButton);
        // This needs no check of its own for a player held up, because Wanted is null in that
        // case.
        if (DynamicOfferScreen.Wanted is { } tile)
            return she.Follow(tile);
        return ShopScreen.IsWanted ? ShopScreen.Enter(she) : new BoardPlay(she, Board).Move();
    }

    // These tokens appear only after days of play, so they are put on the board for their pictures.
    private static async Task ShowObstacles(Tour tour)
    {
        (TokenType Type, int Level)[] guests = [(TokenType.CrazyCan, 1), (TokenType.EspressoMachine, 3), (TokenType.LeafPile, 3), (TokenType.CrazyFreezer, 1), (TokenType.CrazyVacuum, 1)];
        var holders = new List<TokenWrapper>();
        // A guest that finds no free cell is left out, so the list may be shorter than the guests.
        foreach (var (type, level) in guests)
            if (Board.Grid.GetClosestFree(3, 4) is { } cell)
                holders.Add(Board.Grid.Spawn(cell.I, cell.J, TokensConfig.GetConfig(type, level), showAnimation: false)!);
        await tour.She.Tap(holders[0].DragElement);
        await tour.Picture<MergePage>("obstacle");
        await tour.She.Tap(Board.InfoPanel.InfoButton);
        await tour.Picture<MergePage>("obstacle-tooltip");
        await tour.She.Tap(Board.InfoPanel.InfoButton);
        // The guests must go before the play continues, or the player would meet them as part of
        // the board.
        holders.ForEach(Board.Grid.Remove);
    }

    // These tokens are put on the board for their pictures, and removed before the play goes on.
    private static async Task ShowBoxes(Tour tour)
    {
        (string Name, TokenType Type, int Level)[] kinds = [("gems", TokenType.Gems, 4), ("coins", TokenType.Bucks, 2), ("chest", TokenType.LootBox, 2), ("tin", TokenType.EnergyBox, 1), ("bubble", TokenType.Pie, 5)];
        var lent = new List<TokenWrapper>();
        foreach (var (name, type, level) in kinds)
        {
            // Ends the loop instead of skipping one kind, because the search is the same for each
            // and a full board would refuse the rest too.
            if (Board.Grid.GetClosestFree(3, 4) is not { } cell)
                break;
            // The data is made before the token is spawned, so that the bubble's modifier is
            // already on it when it appears.
            var token = TokensConfig.GetConfig(type, level)!.CreateData();
            if (name == "bubble")
                token.PushModifier(new BubbleTokenModifier());
            // Selects the token in the same step, so the info button used next belongs to it
            // without a tap on the board.
            var holder = Board.SelectedToken = Board.Grid.Spawn(cell.I, cell.J, token, showAnimation: false);
            lent.Add(holder);
            await tour.Picture<MergePage>(name);
            await tour.She.Tap(Board.InfoPanel.InfoButton);
            await tour.Picture<MergePage>($"{name}-tooltip");
            await tour.She.Tap(Board.InfoPanel.InfoButton);
            // Only a loot box that can be opened goes on to the two further pictures, during its
            // timer and after the timer is skipped.
            if (holder.Token is not TokenLootBox { CanOpen: true } chest)
                continue;
            chest.Open();
            await tour.Picture<MergePage>("opening");
            chest.SkipTimer(fromAds: false);
            await tour.Picture<MergePage>("opened");
        }
        // Lent tokens stay until the end, so each new one takes another free cell, and then all
        // are removed together.
        lent.ForEach(Board.Grid.Remove);
    }
}
