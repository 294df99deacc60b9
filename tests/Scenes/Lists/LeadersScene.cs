using Engine;
using Trying;
using Velmoran.UI;

/// <summary>A long list of players. One's own row stays in view wherever the list stands.</summary>
public sealed class LeadersScene : TestScene
{
    private const int MyPlace = 37;

    private static readonly string[] People = ["Anna", "Bella", "Chloe", "Daria", "Emma", "Fiona", "Grace", "Hanna", "Iris", "Julia", "Kira", "Lena"];

    protected override void Build()
    {
        Recycler.Instance.Table.Add(typeof(LeaderRow), Resources.Load<SceneObject>("Trials/Lists/LeaderRow")!);
        Recycler.Instance.Table.Add(typeof(MyLeaderRow), Resources.Load<SceneObject>("Trials/Lists/MyLeaderRow")!);
        Scene.Load("Trials/Lists/Leaders");

        var list = Scene.FindFirst<VerticalListView>()!;
        for (var place = 1; place <= 100; place++)
        {
            var points = 5000 - place * 43;
            if (place == MyPlace)
                list.Add<MyLeaderRow, Leader>(new(place, "You", points), isFloating: true);
            else
                list.Add<LeaderRow, Leader>(new(place, People[place * 7 % People.Length], points));
        }
    }

    public override async Task Play(Player player)
    {
        var list = Scene.FindFirst<VerticalListView>()!;
        await player.See("You");
        await player.Drag("6", "2", seconds: 0.1);
        Expect(list.ContainerNormalizedPosition > 0.02f, "the list follows the finger");
        var handle = Player.PlaceOf(await player.See("ScrollBar/Handle"));
        await player.Drag(0.3, handle, handle with { Y = 0 });
        Expect(list.BottomLimitReached, "the scroll bar leads to the last one");
        await player.See("100");
        await player.See("You");
    }
}
