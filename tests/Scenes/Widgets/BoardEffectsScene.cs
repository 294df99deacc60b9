/*
 * Lays out nine effects in a grid of three by three, each with four cells, a badge and a button
 * that plays it at the badge. AddView covers effects that only need a position, while the other
 * calls to Add pass their own action. Play taps all the buttons, then checks that the effects have
 * returned to their pools and the messages have gone.
 */
namespace Lumora.Scenes;

/// <summary>The pooled effects and floating messages of the board, each on a few cells above the button that plays it.</summary>
public sealed class BoardEffectsScene : TestScene
{
    private int _count;

    protected override void Build()
    {
        AddView("SellVfx", 0);
        AddView("CloudsDisappearVfx", -10);
        AddView("SpawnDustVfx", 0);
        AddView("BoxTearingVfx", 10);
        foreach (var key in (string[])["MergeHintVfx", "PurpleMergeHintVfx"])
            Add(key, thing =>
            {
                var hint = VFX.Get<PoolableVfxWithGlow>(key)!;
                hint.Play(thing, new(0, 0, 0.1f));
                // The hint is stopped by this call, well within the 3.2 seconds that Play waits
                // for the pools.
                DelayedCall.Run(hint, 2, hint.Stop);
            });
        Add("Order", thing =>
        {
            var light = FxManager.Get(Effects.Other.CustomerTaskCompleteVFX, thing, new(0, 0, 0.1f))!.SetLayer(LayerHelper.Page);
            // Hidden at once first, so that the animated step below has something to fade in from.
            light.Get<SpritesMaxOpacityFadeGroup>()!.ToggleVisibility(false, isAnimated: false);
            light.Get<SpritesMaxOpacityFadeGroup>()!.ToggleVisibility(true, isAnimated: true);
            light.ReleaseAfter(2);
        });
        Add("Energy", thing => FloatingMessage.Show<EnergyFloatingMessageElement>("-1<q=Energy>", thing.Position with { Z = -5 }, LayerHelper.Page, true, 1, 0.5f, true));
        Add("Message", _ => FloatingMessage.Show("+25<q=Bucks>", LayerHelper.Page));
    }

    public override async Task Play(Player player)
    {
        foreach (var button in Scene.FindAll<BaseButton>())
            await player.Tap(button.Name);
        // The six are the four from AddView and the two merge hints. The order light is counted by
        // FxManager instead.
        Expect(Scene.FindAll<BasePoolableVfxView>().Count() == 6, "all play");
        await Wait.Seconds(3.2, Game.Running);
        Expect(!Scene.FindAll<BasePoolableVfxView>().Any() && FxManager.UsedEffects.Count == 0, "all are back in their pools");
        Expect(!Scene.FindAll<FloatingMessageElement>().Any(), "the messages have gone");
    }

    private void AddView(string key, float z) =>
        Add(key, thing => VFX.Get<BasePoolableVfxView>(key)!.Play(thing.Position + new Vector3(0, 0, z)));

    private void Add(string name, Action<Transform> play)
    {
        // Three columns, 5.2 apart, and rows 8.5 apart. The fifth effect has _count 4, so it
        // stands in column 1 and row 1, at x 0 and y 1. The division is between integers, which
        // keeps a row level.
        var place = new Vector3(_count % 3 * 5.2f - 5.2f, 9.5f - _count / 3 * 8.5f, -1);
        _count++;
        for (var i = 0; i < 4; i++)
        {
            // Two by two cells around the place: i = 3 gives an offset of 1.025 both ways. Their Z
            // is 0, and the badge's is -1.
            var cell = Show("Toolkit/Slot", place + new Vector3(i % 2 * 2.05f - 1.025f, i / 2 * 2.05f - 1.025f, 1));
            cell.Get<Image>()!.Size = new(2);
            cell.Find("Icon")!.SetActive(false);
        }
        var thing = Show("Toolkit/Badge", place).Get<Image>()!;
        (thing.Sprite, thing.Size) = (Resources.Load<Sprite>("Icons/cups"), new(1.8f));
        AddButton(name.Replace("Vfx", ""), place - new Vector3(0, 3.6f, 0), () => play(thing.Transform));
    }
}
