/*
 * Checks the letters that hand over goods owed to the player: when they come, what they list, how
 * they are laid out and what a claim pays. The first tests carry debts through restarts and visits
 * to the board, until claiming clears them. The others open the popup directly with a
 * MailPopup.Data, or with a wrong parameter, and look at its text, lists and scrolling. Start has
 * to finish before a test opens a popup itself.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public class MailPopupTests : PopupTest
{
    /// <summary>
    /// Counts the gifts waiting for the main board only; the picnic board has a queue of its own.
    /// </summary>
    private static int Queued => GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count;

    [Test]
    public void ALetterComesUntilItIsClaimedAndGoodsForAnAbsentBoardStayOwedInSilence()
    {
        Run.Play(async () =>
        {
            await Start();
            // Owes two pies to the main board, one to a board that does not exist yet, and 40
            // gems.
            PurchaseDataManager.AddDeferredProduct("bundle", new()
            {
                Slots = [new(TokenType.Pie, 3, 2), new(TokenType.Pie, 5, 1, gameId: "Picnic")],
                CurrencySlots = [new(Currency.Gems, 40)],
            });
        });
        Restart();
        Run.Play(async () =>
        {
            await Facing<MailPopup>();
            // Closing without a claim pays nothing and leaves the debt, so the letter comes again
            // at the next start.
            Player.Press(Key.Escape);
            await Gone();
            Assert.That((PlayerDataManager.Gems, Queued), Is.EqualTo((0, 0)));
        });
        Restart();
        Run.Play(async () =>
        {
            var letter = await Facing<MailPopup>();
            // The pie for the absent board would read x1, and the letter must not mention it.
            Assert.That(Words(letter), Does.Contain("x2").And.Contain("+40").And.No.Member("x1"));
            await Tap(letter.ClaimButton);
            // The second tap must not pay again: the gems stay at 40 and the queue at 2.
            await Tap(letter.ClaimButton);
            await Rest(2);
            Assert.That(MainTopBar.GemsBar.Value, Is.EqualTo(40));
        });
        Restart();
        Run.Play(async () =>
        {
            await Start();
            await Rest(2);
            // One pie is still owed, but with nothing that can be delivered no letter opens.
            Assert.That((BasePopup.IsStackEmpty, PlayerDataManager.Gems, Queued), Is.EqualTo((true, 40, 2)));

            // Once the board exists, the letter can be written and its claim fills that board's
            // queue, while the main one keeps its 2. The bundle's entry stays in the data, empty.
            TrialPicnic.Start("Picnic");
            await Tap((await Open<MailPopup>(new DeferredProductsAction().WriteLetter())).ClaimButton);
            Assert.That((Queued, GameService.GetGameContainer("Picnic")!.TaskRewardsDataManager.Rewards.Count), Is.EqualTo((2, 1)));
            Assert.That(PurchaseDataManager.Instance.Data.DeferredProducts["bundle"], Is.Empty);
        });
    }

    [Test]
    public void TheRefundOfStorageCellsArrivesOnce()
    {
        Run.Play(async () =>
        {
            await Start();
            // Two bought cells are on record when the storage is switched off. The letter then
            // comes on the way back from the board to the main page and pays 350 bucks for them,
            // after which the action is no longer active.
            GameService.MainGameContainer.MergeDataManager.StorageData.PurchasedCells = 2;
            ConstantsConfig.Instance.FromJson("""{ "_enableSecondField": true, "_enableStorage": false }""");
            await GoToBoard();
            TransitionManager.OpenPage<MainPage>();
            await Tap((await Facing<MailPopup>()).ClaimButton);
            Assert.That((PlayerDataManager.Bucks, new StorageRemovalRefundMailOpenAction().IsActive), Is.EqualTo((350, false)));
        });
    }

    [Test]
    public void EachLetterIsLaidOutForItsOwnMessageAndGoods() => Run.Play(async () =>
    {
        await Start();
        var heights = new List<float>();
        // Whether the goods scroll does not follow from their number alone: 4 tokens with 3
        // currencies do, 8 currencies without a token do not.
        foreach (var (lines, tokens, currencies, scrollsGoods) in new[] { (1, 1, 2, false), (30, 4, 3, true), (3, 0, 8, false), (1, 5, 5, true) })
        {
            var letter = await Open<MailPopup>(new MailPopup.Data
            {
                MessageText = string.Join('\n', Enumerable.Repeat("Dear Nola", lines)),
                TokenRewards = [.. Enumerable.Repeat(new MailPopup.TokenReward(TokenType.LootBox, 1, 1), tokens)],
                CurrencyRewards = [.. Enumerable.Repeat(new MailPopup.CurrencyReward(Currency.Gems, 1), currencies)],
            });
            heights.Add(Player.Find("Paper")!.Get<Image>()!.Size.Y);
            // The message can be dragged only when it is too long for the paper, here at 30 lines.
            Assert.That(letter.GetBelow<ScrollableTextView>()!.Get<BoxCollider2D>()!.Enabled, Is.EqualTo(lines == 30));
            Assert.That(letter.AllBelow<MailRewardView>(), Has.Count.EqualTo(tokens + currencies));
            // Inactive lists are left out, so this tells whether the scrolling list is the one in
            // use.
            Assert.That(letter.AllBelow<HorizontalListView>(inactive: false), Has.Count.EqualTo(scrollsGoods ? 1 : 0));
            await Popup.CloseAllAsync();
        }
        // The first and last letters have one line each and equal heights despite 3 and 10 goods,
        // so the message sets the height. Thirty lines give the tallest paper, and three lines a
        // height of their own.
        Assert.That(heights[..3], Is.EqualTo(new[] { heights[3], heights.Max(), heights[2] }).Within(0.001).And.Unique);
    });

    [Test]
    public void ALongLetterScrollsToItsLastLineAndItsLastGoodsAndATokenExplainsItself() => Run.Play(async () =>
    {
        await Start();
        // The second round shows that a letter opened after one scrolled to its end starts from
        // the beginning again.
        for (var opening = 0; opening < 2; opening++)
        {
            var letter = await Open<MailPopup>(new MailPopup.Data
            {
                MessageText = string.Join('\n', Enumerable.Repeat("Dear Nola", 20)),
                TokenRewards = [.. Enumerable.Repeat(new MailPopup.TokenReward(TokenType.LootBox, 2, 1), 5)],
                CurrencyRewards = [new(Currency.Gems, 1), new(Currency.Bucks, 1)],
            });
            var (message, goods) = (letter.GetBelow<ScrollableTextView>()!, letter.GetBelow<HorizontalListView>()!);
            Assert.That((message.ContainerNormalizedPosition, goods.ContainerNormalizedPosition), Is.EqualTo((0f, 0f)), "from the beginning");
            await Tap(letter.GetBelow<MailRewardView>()!);
            await Rest();
            Assert.That(TooltipManager.IsShown);
            await Tap(message);
            await Rest();

            // The vector is half of a drag, so each drag covers a fifth of the screen height:
            // along positive y for the message and towards the left for the goods.
            foreach (var (list, way) in new (ListView, Vector2)[] { (message, new(0, Screen.Height / 10f)), (goods, new(-Screen.Height / 10f, 0)) })
            {
                var middle = Player.PlaceOf(list.Object);
                for (var i = 0; i < 4; i++)
                    await Player.Drag(0.3, middle - way, middle + way);
                // The lists may still be moving after the last drag, so the end position is read
                // once they have settled.
                await Rest(2);
                Assert.That(list.ContainerNormalizedPosition, Is.EqualTo(1).Within(0.01), list.Object.Name);
            }
            await Popup.CloseAllAsync();
        }
    });

    [Test]
    public void AWrongParameterGivesAnEmptyLetterThatCloses() => Run.Play(async () =>
    {
        await Start();
        // Listening starts before the popup opens, as the warning comes while it reads its
        // parameter.
        var warnings = HearWarnings();
        await Tap((await Open<MailPopup>(new ViewParam())).ClaimButton);
        await Gone();
        Assert.That(warnings, Does.Contain("[MailPopup] Unknown viewParam type"));
    });
}
