/*
 * Runs the promo box against a TrialPublisher, a local server that lists two clips and keeps the
 * requests it hears. Build shows the box with its buttons, while Begin waits in the background to
 * point the game at the server. A Watch copies the server's latest request line to the screen on
 * each update, and Play reads there which clip was reported as seen.
 */
using Lumora.Online;

namespace Lumora.Scenes;

/// <summary>The promo box with the clips of a publisher on this machine.</summary>
public sealed class PromotionScene : TestScene
{
    private readonly TrialPublisher _publisher = new();
    private Text _asked = null!;

    protected override void Build()
    {
        Begin().Forget();
        var box = Show("Trials/PromoBox", new(0, 1, 0)).Get<CrossPromo>()!;
        _asked = Show("Toolkit/Words", new(0, -7, 0)).Get<Text>()!;
        AddButton("Next", new(-3, -9.4f, 0), box.Show);
        AddButton("Close", new(3, -9.4f, 0), box.Hide);
        new SceneObject("Watch").Add<Watch>().Look = () => _asked.Value = _publisher.Lines.LastOrDefault("");
    }

    public override async Task Play(Player player)
    {
        await Wait.Until(CrossPromoService.Instance.IsAvailable, Game.Running);
        await player.Tap("Do Next");
        // Harbour comes before park in the publisher's list. The line is shown without its query.
        await player.See("GET /seen/harbour");
        await player.Tap("Do Next");
        await player.See("GET /seen/park");
        await player.Tap("Do Close");
        Expect(player.Find("PromoBox") is null, "the box is closed");
    }

    public override void Dispose()
    {
        base.Dispose();
        _publisher.Dispose();
    }

    private async Task Begin()
    {
        // The server's address is written into the SDK's remote configuration, so the SDK must
        // have started first.
        await Wait.Until(() => PKManager.Instance.IsInitialized, Game.Running);
        _publisher.Begin();
    }

    private sealed class Watch : Component
    {
        public Action? Look;
        protected override void OnUpdate() => Look?.Invoke();
    }
}
