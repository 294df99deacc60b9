/*
 * Shows a popup with a list of one hundred players and checks dragging, the scroll bar and
 * reopening. Build registers a prefab for each kind of row, loads the scene and opens the popup
 * once. Open fills the list and Close empties it, so the two have to alternate. Play scrolls to
 * the end, where the player's own row must still be seen, then closes and opens the popup again.
 */
namespace Lumora.Scenes;

/// <summary>A popup with a long list of players, filled each time it opens. The player's own row stays in view wherever the list stands.</summary>
public sealed class LeadersScene : TestScene
{
    private const int MyPlace = 37;

    private static readonly string[] People = ["Anna", "Bella", "Chloe", "Daria", "Emma", "Fiona", "Grace", "Hanna", "Iris", "Julia", "Kira", "Lena"];

    private PopupAnimation _popup = null!;
    private VerticalListView _list = null!;

    protected override void Build()
    {
        Recycler.Instance.Table.Add(typeof(LeaderRow), Resources.Load<SceneObject>("Trials/Lists/LeaderRow")!);
        Recycler.Instance.Table.Add(typeof(MyLeaderRow), Resources.Load<SceneObject>("Trials/Lists/MyLeaderRow")!);
        Scene.Load("Trials/Lists/Leaders");
        (_popup, _list) = (Scene.FindFirst<PopupAnimation>()!, Scene.FindFirst<VerticalListView>()!);
        OnClick("Open", Open);
        OnClick("Close", () => Close().Forget());
        _popup.Hide();
        Open();
    }

    public override async Task Play(Player player)
    {
        await Wait.Seconds(0.4, Game.Running);
        // The rows are found by the place numbers they show: the drag runs from row 6 to row 2.
        await player.Drag("6", "2", seconds: 0.1);
        Expect(_list.ContainerNormalizedPosition > 0.02f, "the list follows the finger");
        var handle = Player.PlaceOf(await player.See("ScrollBar/Handle"));
        await player.Drag(0.3, handle, handle with { Y = 0 });
        Expect(_list.BottomLimitReached, "the scroll bar leads to the last one");
        await player.See("100");
        // Row 100 is in view here, far from place 37, so "You" can be seen only because that row
        // was added as floating.
        await player.See("You");

        await player.Tap("Close");
        await Wait.Seconds(0.4, Game.Running);
        Expect(player.Find("You") is null, "the popup has closed");
        await player.Tap("Open");
        await player.See("You");
    }

    /// <summary>
    /// Adds rows without clearing the list, and so relies on Close having emptied it since the last
    /// time.
    /// </summary>
    private void Open()
    {
        _popup.Object.SetActive(true);
        for (var place = 1; place <= 100; place++)
        {
            // Points fall by 43 with each place, from 4957 for the first to 700 for the last.
            var points = 5000 - place * 43;
            // The other names step through the twelve by seven, so neighbours differ: place 1
            // takes index 7, Hanna, and place 2 takes 14 % 12 = 2, Chloe.
            if (place == MyPlace)
                _list.Add<MyLeaderRow, Leader>(new(place, "You", points), isFloating: true);
            else
                _list.Add<LeaderRow, Leader>(new(place, People[place * 7 % People.Length], points));
        }
        _popup.DoShow(0).Forget();
    }

    private async Task Close()
    {
        // The rows are cleared only after the hiding has ended, or the popup would be seen going
        // away empty.
        await _popup.DoHide(0);
        _list.Clear();
        _popup.Object.SetActive(false);
    }
}
