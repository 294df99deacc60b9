/*
 * Offers two sets of three cards on one panel and checks which event each card's button raises.
 * Build connects the panel's events to the list of heard deeds, and Offer puts a set on the panel.
 * Play goes through the first set, asks for the second with a button, goes through that too, and
 * compares the whole list in order.
 */
using Lumora.Heroine;
using Lumora.House;

namespace Lumora.Scenes;

/// <summary>The panel with three cards, and all six kinds of their buttons.</summary>
public sealed class OptionsScene : TestScene
{
    /// <summary>
    /// Deeds in the order in which they were raised. Play waits for this list to grow after a card
    /// and compares its order at the end.
    /// </summary>
    private readonly List<string> _heard = [];
    private ThreeOptionsPanel _panel = null!;

    public override async Task Play(Player player)
    {
        await TakeAll();
        await player.Tap("Do Others");
        await TakeAll();
        // The first set gives buy, select, buy: its middle card is marked both as purchased and as
        // a video offer, and select is expected. The second set gives free, buy, video, where the
        // card without any settings counts as a purchase.
        Expect(string.Join(", ", _heard) == "buy 0, select 1, buy 2, free 0, buy 1, video 2", $"each button its own deed, not {string.Join(", ", _heard)}");

        async Task TakeAll()
        {
            await Wait.Until(() => _panel.IsShowed, Game.Running);
            foreach (var card in _panel.OptionButtons)
            {
                // Taken before the taps, so that a deed which arrives at once is noticed as well
                // as one that comes only after a video.
                var count = _heard.Count;
                await player.Tap(Player.PlaceOf(card.PreviewButton.Object));
                await Wait.Seconds(0.3, Game.Running);
                await player.Tap(Player.PlaceOf(card.Button!.Object));
                if (TrialAds.OnScreen != null)
                    await TrialAds.Watch(player);
                await Wait.Until(() => _heard.Count > count, Game.Running);
            }
        }
    }

    protected override void Build()
    {
        TrialAds.SwitchOn();
        _panel = Show("House/Options/Panel", new(0, -9, 0)).Get<ThreeOptionsPanel>()!;
        _panel.Preview += (card, _) => _panel.Highlight(card);
        _panel.Buy += (_, index) => _heard.Add($"buy {index}");
        _panel.Select += (_, index) => _heard.Add($"select {index}");
        _panel.Free += (_, index) => _heard.Add($"free {index}");
        _panel.Ad += (_, index) => _heard.Add($"video {index}");
        AddButton("Prices", new(-3, 4, 0), Prices);
        AddButton("Others", new(3, 4, 0), () => Offer(new() { IsFree = true }, new(), new() { IsAd = true }));
        // Videos are reported to the SDK, which is ready after the first frame.
        DelayedCall.Run(0.1f, Prices);

        void Prices() => Offer(new() { Price = 1650, Currency = Currency.Bucks, Discount = 30 }, new() { IsPurchased = true, IsAd = true, IsCurrent = true }, new() { Price = 25, Currency = Currency.Gems });
    }

    /// <summary>
    /// Needs at least three options, since indexes 0 to 2 are read below. The icons are paired with
    /// three names, so a fourth option would get no icon and no card.
    /// </summary>
    private void Offer(params OptionElementData[] options)
    {
        foreach (var (option, style) in options.Zip(["Mended", "Seaside", "Grand"]))
        {
            var icon = Recycler.Get<SpriteSkinIcon>()!;
            icon.SetSprite(Resources.Load<Sprite>($"Rooms/Hall/Sofa{style}"), 1.8f);
            option.Icon = icon;
        }
        // The panel may still show the earlier set, so it is hidden before it is filled and shown
        // anew. TakeAll waits for IsShowed before it touches the cards.
        _panel.Hide();
        _panel.Fill(new(options[0], options[1], options[2]));
        _panel.DoShow().Forget();
    }
}
