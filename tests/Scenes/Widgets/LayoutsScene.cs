/*
 * Adds a random icon to a row, a grid and a column with each press of More, and empties all three
 * with Clear. Build adds the first icons itself, so the counts in Play are one higher than its
 * taps.
 */
namespace Lumora.Scenes;

/// <summary>A row, a grid and a column, to be filled and emptied.</summary>
public sealed class LayoutsScene : TestScene
{
    private static readonly string[] Icons = ["gem", "star", "bucks", "energy", "likes"];

    protected override void Build()
    {
        Scene.Load("Trials/Widgets/Layouts");
        var (row, grid, column) = (Scene.FindFirst<HorizontalLayout>()!, Scene.FindFirst<GridLayout>()!, Scene.FindFirst<VerticalLayout>()!);
        Button("More").Click += Add;
        Button("Clear").Click += () =>
        {
            // ToArray takes a copy first, so the loop does not walk the layouts' own lists while
            // their elements are destroyed.
            foreach (var element in row.Elements.Concat(column.Elements).ToArray())
                element.Object.Destroy();
            // The loop has already destroyed these elements, so the layouts must only forget them.
            // The grid's elements were not in the loop and are left to its own Clear.
            row.Clear(release: false);
            column.Clear(release: false);
            grid.Clear();
        };
        Add();

        void Add()
        {
            row.Add(Thing());
            grid.Add(Thing());
            column.Add(Thing());
        }
    }

    public override async Task Play(Player player)
    {
        for (var i = 0; i < 8; i++)
            await player.Tap("More");
        var row = Scene.FindFirst<HorizontalLayout>()!;
        // One thing from Build and eight from the taps. At full size nine things of width 2 would
        // need 18, more than 14.8.
        Expect(MathF.Abs(row.BackgroundWidth - 14.8f) < 0.01f, "nine things are scaled down to the widest row");
        await player.Tap("Clear");
        await player.Tap("More");
        Expect(row.Elements.Count == 1, "it begins anew");
    }

    private static BaseButton Button(string name) => Scene.FindAll<BaseButton>().First(b => b.Name == name);

    private static ListElement Thing()
    {
        var o = new SceneObject("Thing");
        var image = o.Add<Image>();
        image.Sprite = Resources.Load<Sprite>("Icons/" + Icons[Chance.Range(0, Icons.Length)]);
        image.Size = new(2);
        var element = o.Add<ListElement>();
        element.Size = new(2);
        return element;
    }
}
