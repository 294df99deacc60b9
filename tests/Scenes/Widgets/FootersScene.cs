/*
 * Fills a vertical list with thirty lines, enough to keep its two ends from being on screen
 * together, and ties the footer elements to it. Play jumps from the start to the end and checks
 * that the header and footer change places.
 */
namespace Lumora.Scenes;

/// <summary>A list with a header and a footer, which come into view with its first and last elements.</summary>
public sealed class FootersScene : TestScene
{
    protected override void Build()
    {
        Scene.Load("Trials/Widgets/Footers");
        var list = Scene.FindFirst<VerticalListView>()!;
        for (var i = 1; i <= 30; i++)
        {
            var line = Resources.Load<SceneObject>("Trials/Widgets/Line")!.Copy();
            line.GetBelow<Text>()!.Value = $"Line {i}";
            list.Add(line.Get<ListElement>());
        }
        foreach (var footer in Scene.FindAll<ListFooterElement>())
            footer.Init(list);
    }

    public override async Task Play(Player player)
    {
        await player.See("First");
        Expect(player.Find("Last") is null, "the footer waits below");
        // Position 1 is the end of the list, reached without a drag.
        Scene.FindFirst<VerticalListView>()!.ContainerNormalizedPosition = 1;
        await player.See("Last");
        Expect(player.Find("First") is null, "the header has left");
    }
}
