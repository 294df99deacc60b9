/*
 * Shows one room at a time, with buttons that change the room, its half, its look and the chosen
 * object, and that play the object's movements. Each button calls Open, Choose or Move. Open loads
 * a fresh view, lists the objects of the shown half and resets the choice, while the other two act
 * on the object that _thing points to in that list. Play taps each button in turn as a check.
 */
using Lumora.House;

namespace Lumora.Scenes;

/// <summary>Any room, broken or in one of its styles, and the movements of each of its objects.</summary>
public sealed class RoomsScene : TestScene
{
    /// <summary>
    /// Counts the broken state, -1, and the styles 0 to 2. The Look button steps through them with
    /// (_style + 2) % 4 - 1, so -1 gives 0, 1 gives 2, and 2 goes back to -1.
    /// </summary>
    private const int Looks = 4;

    private readonly TrialContent _content = new();
    private RoomView? _view;
    private List<RoomObject> _things = [];
    private Text _caption = null!;
    private int _room, _part, _style = -1, _thing;

    protected override GameOptions Content => _content.Options();

    /// <summary>
    /// The index wraps here, so Choose may count up without a limit. The list must hold at least
    /// one object.
    /// </summary>
    private RoomObject Thing => _things[_thing % _things.Count];

    /// <summary>Shows the room with every job done, and its furniture in this style.</summary>
    public static void Finish(RoomView view, int style)
    {
        // Selectable objects that stay in place take their last skin, the others the skin numbered
        // by the style. Objects without skins are visible only below a parent named "Comes", which
        // leaves out those that a finished room has lost.
        foreach (var thing in view.AllBelow<RoomObject>())
            if (thing is SelectableRoomObject choice)
                choice.SetSkin(thing.StaysInPlace ? choice.SkinObjects.Count - 1 : style);
            else
                thing.SetActive(thing.Object.Parent!.Name == "Comes");
    }

    public override async Task Play(Player player)
    {
        await player.See("Hall");
        foreach (var deed in (string[])["Remove", "Install", "Change", "Thing", "Look", "Part", "Room"])
        {
            await player.Tap($"Do {deed}");
            await Wait.Seconds(1.2, Game.Running);
        }
        // Open goes on after its button returns, so the last tap is proved by waiting for the next
        // room's view, not by looking at once.
        await Wait.Until(() => _view is { Room: Room.LivingRoom }, Game.Running);
    }

    public override void Dispose()
    {
        base.Dispose();
        _content.Dispose();
    }

    protected override void Build()
    {
        (string Label, Action Deed)[] buttons =
        [
            ("Room", () => Open(_room + 1, _part, _style)), ("Part", () => Open(_room, 1 - _part, _style)),
            ("Look", () => Open(_room, _part, (_style + 2) % Looks - 1)), ("Thing", () => Choose(_thing + 1)),
            ("Install", () => Move(RoomObjectActionType.Install)), ("Change", () => Move(RoomObjectActionType.Change)), ("Remove", () => Move(RoomObjectActionType.Remove)),
        ];
        // Four buttons to a row, from x -5.85 to 5.85. The seven fill a row at y -8 and a second
        // at -9.7.
        for (var i = 0; i < buttons.Length; i++)
            AddButton(buttons[i].Label, new(i % 4 * 3.9f - 5.85f, -8 - i / 4 * 1.7f, 0), buttons[i].Deed);
        _caption = Show("Toolkit/ButtonPink", new(0, 9.4f, 0)).GetBelow<Text>()!;
        Open(0, 0, -1);
    }

    private async void Open(int room, int part, int style)
    {
        (_room, _part, _style) = (room % RoomManager.RoomConfigs.Count, part, style);
        // Part 0 puts the room at x 8 and part 1 at -8, which brings the wanted half to the
        // middle. The old view is destroyed only after this wait, so the screen is not empty while
        // the new one loads.
        var view = await RoomManager.RoomConfigs[_room].RoomReference!.InstantiateAsync(new(8 - 16 * part, 0, 0), Quaternion.Identity);
        if (_view != null)
            _view.Object.Destroy();
        _view = view!;
        if (style >= 0)
            Finish(_view, style);
        // Only objects below the child with the part's number are listed, so Thing never reaches
        // into the other half.
        _things = _view.Object.Children[part].AllBelow<RoomObject>();
        _thing = 0;
        _caption.Value = $"{_view.Room}";
    }

    private void Choose(int thing)
    {
        _thing = thing;
        _caption.Value = Thing.Name;
    }

    private void Move(RoomObjectActionType action)
    {
        // A selectable object gets a random skin before any of the three movements. Dust is played
        // only for the others, and only on removal.
        if (Thing is SelectableRoomObject choice)
            choice.SetSkin(Chance.Range(0, choice.SkinObjects.Count));
        else if (action == RoomObjectActionType.Remove)
            RoomDust.Play(Thing.Get<SpriteRenderer>()!).Forget();
        Thing.PlayAnimation(action).Forget();
    }
}
