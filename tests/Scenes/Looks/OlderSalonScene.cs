/*
 * Sets up the two older shop panels with player data and test videos, and checks one of them.
 * Build readies the data and the videos before the panels read anything, then takes each panel
 * through reading, subscribing and selecting its first tab. Play changes the tab, selects a skin
 * tone and earns gems by a video.
 */
using Lumora.Data;
using Lumora.Heroine;

namespace Lumora.Scenes;

/// <summary>The two older panels of looks, each with its button for gems.</summary>
public sealed class OlderSalonScene : TestScene
{
    private BaseSkinShopPanel[] _panels = [];

    protected override void Build()
    {
        PlayerDataManager.Init();
        TrialAds.SwitchOn();
        _panels = [.. Show("Trials/Looks/OlderPanels", default).AllBelow<BaseSkinShopPanel>()];
        ShopSkinElement.ShowCurrent = true;
        foreach (var panel in _panels)
        {
            panel.ReadData();
            panel.Subscribe();
            panel.Select(0);
        }
    }

    public override async Task Play(Player player)
    {
        // The balance is noted before the video, so that the payment can be told from the
        // difference.
        var (salon, changes, gems) = (_panels[1], 0, PlayerDataManager.Gems);
        salon.TabChanged += () => changes++;
        await player.Tap("SalonTabs/SkinTone");
        // The second tap is on the tab already open and must not count as a change, hence the
        // single change expected below.
        await player.Tap("SalonTabs/SkinTone");
        await player.Tap(Player.PlaceOf(salon.ListView.Items[1].Object));
        Expect(changes == 1 && salon.ListView.SelectedItem?.Data.Category == SkinCategory.SkinTone, "one change of tab, and a skin tone selected");

        await player.Tap("SalonGems");
        await TrialAds.Watch(player);
        await Wait.Until(() => PlayerDataManager.Gems > gems, Game.Running);
        // The sum is worked out, not fixed: if the balance rose from 50 to 55, the button has to
        // read "+5".
        Expect(player.Find($"+{PlayerDataManager.Gems - gems}") != null, "the button names what the video pays");
    }
}
