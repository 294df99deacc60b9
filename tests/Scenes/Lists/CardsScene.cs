/*
 * Fills a row of order cards and a carousel of offers, and checks that taps and swipes are told
 * apart. Build registers the card's prefab, loads the scene and adds the items, and the "More"
 * button puts a recycled card at the front. Play serves, swipes and adds orders, then buys from
 * two neighbouring offers. OrderCard removes itself from the list, so the list's count shows
 * whether a tap was taken as serving.
 */
namespace Lumora.Scenes;

/// <summary>Cards with buttons that can be swiped, and a carousel.</summary>
public sealed class CardsScene : TestScene
{
    /// <summary>
    /// These names also serve as the icons' file names and as the names of the offers' objects, by
    /// which Play taps them.
    /// </summary>
    private static readonly string[] Things = ["energy", "gem", "star", "cups", "bucks", "likes"];

    protected override void Build()
    {
        // The table tells the Recycler which object stands for an OrderCard, so it must be filled
        // before the first card is added.
        Recycler.Instance.Table.Add(typeof(OrderCard), Resources.Load<SceneObject>("Trials/Lists/OrderCard")!);
        Scene.Load("Trials/Lists/Cards");

        var orders = Scene.FindFirst<AnimatedHorizontalListView>()!;
        foreach (var thing in Things)
            orders.Add<OrderCard, string>(thing);
        var next = 0;
        Find<BaseButton>("More").Click += () =>
        {
            var card = Recycler.Get<OrderCard>()!;
            // The index wraps around: the seventh new card shows "energy" again.
            card.SetData(Things[next++ % Things.Length], false);
            orders.InsertAnimated(0, card, true, 0.3f);
        };

        var offers = Scene.FindFirst<HorizontalSnappedListView>()!;
        foreach (var thing in Things.AsSpan(0, 4))
        {
            var offer = Resources.Load<SceneObject>("Trials/Lists/Offer")!.Copy();
            offer.Name = thing;
            offer.Get<Image>()!.Sprite = Resources.Load<Sprite>($"Icons/{thing}");
            offer.Get<BaseButton>()!.Click += () => Find<Text>("Bought").Value = $"Bought: {thing}";
            offers.Add(offer.Get<ListElement>());
        }
        offers.Init(1);
    }

    public override async Task Play(Player player)
    {
        var orders = Scene.FindFirst<AnimatedHorizontalListView>()!;
        await player.Tap("Serve");
        Expect(orders.Count == Things.Length - 1, "the served card is gone");
        await player.Drag("Serve", "Orders", seconds: 0.1);
        // The swipe starts on a card's button, so the count must stay at five, as the tap before
        // left it.
        Expect(orders.Count == Things.Length - 1, "swiping over a button serves nothing");
        await player.Tap("More");
        await Wait.Seconds(0.4, Game.Running);
        // Neighbours must be 0.3 apart, give or take 0.01: after a card that ends at 2.0 the next
        // has to start at about 2.3.
        Expect(orders.Items.Zip(orders.Items.Skip(1)).All(p => MathF.Abs(p.Second.MinX - p.First.MaxX - 0.3f) < 0.01f), "cards in a row again");

        await player.Tap("gem");
        await player.See("Bought: gem");
        var middle = Player.PlaceOf(await player.See("gem"));
        // Pulls the carousel from the middle to the left edge, which brings "star" within reach of
        // the next tap.
        await player.Drag(0.2, middle, middle with { X = 0 });
        await Wait.Seconds(0.5, Game.Running);
        await player.Tap("star");
        await player.See("Bought: star");
    }

    private static T Find<T>(string name) where T : Component => Scene.FindAll<T>().First(c => c.Name == name);
}
