namespace Lumora.House;

/// <summary>A room with all that is in it. It exists only while its slot is on show.</summary>
public sealed class RoomView : Element
{
    public const float RoomPartWidth = 16, RoomPartHeight = 34.8f;
    public const float BottomIndentWorkArea = 7, TopIndentWorkArea = 6;

    [Stored] private Room _room;
    [Stored] private int _screenCount = 2;

    private List<RoomObject> _roomObjects = null!;

    /// <summary>Card pictures are divided by it.</summary>
    [field: Stored]
    public float IconScaleModifier { get; private set; } = 1;

    public static float HalfScreenHeight => RoomPartWidth * Screen.Height / Screen.Width / 2;

    public Room Room => _room;
    public RoomConfig? Config => _room.Config();
    public int ScreenCount => _screenCount;
    public bool IsLowRes { get; private set; }

    public IEnumerable<BrokenRoomObject> BrokenRoomObjects => _roomObjects.OfType<BrokenRoomObject>();
    public IEnumerable<TemporaryRoomObject> TemporaryRoomObjects => _roomObjects.OfType<TemporaryRoomObject>();
    public IEnumerable<SelectableRoomObject> SelectableRoomObjects => _roomObjects.OfType<SelectableRoomObject>();

    /// <summary>One for each part, in the order in which they are done.</summary>
    public IReadOnlyList<TaskPack> TaskPacks { get; private set; } = [];
    public EditTasks EditTasks { get; } = new();

    /// <summary>Afterwards the room looks as the player left it.</summary>
    public void Init(bool isLowRes)
    {
        IsLowRes = isLowRes;
        TaskPacks = RoomLayout.ReadPacks(this);
        foreach (var (index, pack) in TaskPacks.Index())
        {
            pack.Init(this, _room, index, TaskPacks.Count);
            foreach (var task in pack.Tasks.OfType<BaseDecorationTask>())
                EditTasks.Add(task);
        }
    }

    /// <summary>Moves up or down, as far as the drawing reaches, until the piece is clear of the room page's strip and cards. Null moves back.</summary>
    public void LeanTowards(RoomObject? piece)
    {
        const float Cards = 9.5f, Strip = 6.2f;
        var (height, spare) = (piece == null ? 0 : piece.Transform.Position.Y - Position.Y, Math.Max(0, RoomPartHeight / 2 - HalfScreenHeight));
        var way = Math.Max(Cards - HalfScreenHeight, Math.Min(height, HalfScreenHeight - Strip)) - height;
        Transform.KillTweens();
        Transform.MoveLocalYTo(Math.Clamp(way, -spare, spare), 0.35f).With(Eases.InOutSine);
    }

    /// <summary>The first in which something is left to do.</summary>
    public TaskPack? GetCurrentPack() => TaskPacks.FirstOrDefault(static pack => !pack.IsCompleted);
    public RoomTask? GetRoomTask(string id) => TaskPacks.SelectMany(static pack => pack.Tasks).FirstOrDefault(task => task.Id == id);
    public RoomObjectPin? GetPin(string taskId) => GetRoomTask(taskId)?.Pin;

    /// <summary>Where pins are free of top bar and menu. Its height is the screen's, wherever the room stands.</summary>
    public Bounds GetWorkAreaBounds(int roomPart) => new(
        new(Position.X + RoomPartWidth * (roomPart + 0.5f - _screenCount / 2f), (BottomIndentWorkArea - TopIndentWorkArea) / 2, 0),
        new(RoomPartWidth, Math.Min(RoomPartHeight, 2 * HalfScreenHeight) - BottomIndentWorkArea - TopIndentWorkArea, 0));

    /// <summary>
    /// Draws the pictures of a part on other threads, and ends when showing them costs no wait. A room has three times
    /// as many as it ever shows, so nobody draws them all.
    /// </summary>
    /// <param name="hiddenToo">Also what its tasks can bring.</param>
    public Task Prepare(int roomPart, bool hiddenToo = false)
    {
        var middle = GetWorkAreaBounds(Math.Max(0, roomPart)).Center.X;
        var drawn = Sprite.Drawn(AllBelow<SpriteRenderer>(hiddenToo).Where(IsNeeded).Select(static shown => shown.Sprite).OfType<Sprite>(), Alive);
        return drawn.IsCompleted ? drawn : drawn.DoneWith(Alive);

        // The small things of all parts share their pages.
        bool IsNeeded(SpriteRenderer shown) =>
            Math.Abs(shown.Transform.Position.X - middle) <= RoomPartWidth / 2 || shown is { IsActiveAndEnabled: true, Sprite.IsLarge: false };
    }

    /// <summary>The styles that were not chosen, and what later tasks bring.</summary>
    public void FreeHiddenPictures()
    {
        var shown = AllBelow<SpriteRenderer>(inactive: false).Select(static piece => piece.Sprite);
        foreach (var picture in AllBelow<SpriteRenderer>().Select(static piece => piece.Sprite).Except(shown))
            if (picture is { IsLarge: true })
                picture.Free();
    }

    /// <summary>For a view that is made in sight, behind a veil: it shows nothing until no frame has to wait for it.</summary>
    public async Task HoldBackUntilDrawn(int roomPart)
    {
        if (Prepare(roomPart) is not { IsCompleted: false } drawing)
            return;
        var shown = AllBelow<SpriteRenderer>(inactive: false).FindAll(static picture => picture.Enabled);
        shown.ForEach(static picture => picture.Enabled = false);
        await drawing;
        foreach (var picture in shown.Where(static picture => picture != null))
            picture.Enabled = true;
    }

    protected override void OnWake() => _roomObjects = AllBelow<RoomObject>();
}
