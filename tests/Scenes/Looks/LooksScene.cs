/*
 * Drives the look tester as a user would and checks both its printed text and the figure. Build
 * shows the tester and adds a button for the skin that ships separately. Play changes rows,
 * unticks the nose, reads the look back from the log and then tries the separate skin.
 */
using Lumora.Heroine;

namespace Lumora.Scenes;

/// <summary>Every part of every look, one row for each category. "Print" writes the look into the log.</summary>
public sealed class LooksScene : TestScene
{
    private NolaTesterView _tester = null!;

    protected override void Build()
    {
        _tester = Show("Trials/Looks/Tester", default).Get<NolaTesterView>()!;
        AddButton("Alone", new(-4, -10, 0), _tester.Get<SkeletonSkinTester>()!.Test);
    }

    public override async Task Play(Player player)
    {
        await player.Tap("Hair/Next");
        await player.Tap("Lips/Prev");
        await player.Tap("Suit/Name");
        await player.Tap("Pick Tennis");
        await player.Tap("Nose/Toggle");
        List<string> lines = [];
        // Listens from before the tap on "Print", since the look is passed on only through the
        // log.
        Log.Written += entry => lines.Add(entry.Text);
        await player.Tap("Print");
        // "Print" writes two entries, and the one that starts with a brace is the JSON.
        var printed = NolaSkinJson.FromJson(lines.Find(line => line.StartsWith('{')))!.Items.Select(item => item.Id);
        Expect(printed.SequenceEqual(["Costumes/Tennis", "Head/Hairstyles/Bun", "Head/Lumora/Fresh", "Chestnut", "Cocoa", "Porcelain"]), "the look without its nose");

        var nola = _tester.Object.GetBelow<SkeletonAnimation>()!.Skeleton;
        Expect(nola.FindSlot("lips")!.Color == SkinConfigs.GetConfig("Cocoa")!.Color, "Nola wears what the rows say");
        await player.Tap("Do Alone");
        // The skin joins the skeleton's data only when SkeletonSkinTester injects it, so finding
        // it proves that the button worked.
        Expect(nola.Data.FindSkin("Costumes/Duck") is not null, "the duck has been added");
    }
}
