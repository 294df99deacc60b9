namespace Lumora.House;

/// <summary>A room with all that is in it. It exists only while its slot is on show.</summary>
public sealed class RoomView : Element
{
    public const float RoomPartWidth = 16, RoomPartHeight = 34.8f;
    public const float BottomIndentWorkArea = 7, TopIndentWorkArea = 6;

    [Stored] private Room _room;
    [Stored] private int _screenCount = 2;

    private List<RoomObject> _roomObjects = null!;

    /// <summary>The factor by which the room's pictures are made smaller on cards.</summary>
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

    /// <summary>The tasks of each part, in the order in which the parts are done.</summary>
    public IReadOnlyList<TaskPack> TaskPacks { get; private set; } = [];
    public EditTasks EditTasks { get; } = new();

    /// <summary>Makes the room's tasks. Afterwards the room looks as the player left it.</summary>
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

    /// <summary>
    /// Moves the room up or down, as far as its drawing reaches, until the piece is clear of the room page's strip and cards. Null moves it back.
    /// </summary>
    public void LeanTowards(RoomObject? piece)
    {
        const float Cards = 9.5f, Strip = 6.2f;
        var (height, spare) = (piece == null ? 0 : piece.Transform.Position.Y - Position.Y, Math.Max(0, RoomPartHeight / 2 - HalfScreenHeight));
        var way = Math.Max(Cards - HalfScreenHeight, Math.Min(height, HalfScreenHeight - Strip)) - height;
        Transform.KillTweens();
        Transform.MoveLocalYTo(Math.Clamp(way, -spare, spare), 0.35f).With(Eases.InOutSine);
    }

    /// <summary>The tasks of the first part in which something is left to do.</summary>
    public TaskPack? GetCurrentPack() => TaskPacks.FirstOrDefault(static pack => !pack.IsCompleted);
    public RoomTask? GetRoomTask(string id) => TaskPacks.SelectMany(static pack => pack.Tasks).FirstOrDefault(task => task.Id == id);
    public RoomObjectPin? GetPin(string taskId) => GetRoomTask(taskId)?.Pin;

    /// <summary>
    /// The area of a part in which pins are free of the top bar and the menu. Its height is the screen's, wherever the room stands.
    /// </summary>
    public Bounds GetWorkAreaBounds(int roomPart) => new(
        new(Position.X + RoomPartWidth * (roomPart + 0.5f - _screenCount / 2f), (BottomIndentWorkArea - TopIndentWorkArea) / 2, 0),
        new(RoomPartWidth, Math.Min(RoomPartHeight, 2 * HalfScreenHeight) - BottomIndentWorkArea - TopIndentWorkArea, 0));

    /// <summary>
    /// Draws the pictures of a part on other threads, and ends when showing them costs no wait. A room has three times as many pictures as it ever
    /// shows, so they are never all drawn.
    /// </summary>
    /// <param name="hiddenToo">Whether to draw what the part's tasks can bring as well.</param>
    public Task Prepare(int roomPart, bool hiddenToo = false)
    {
        var middle = GetWorkAreaBounds(Math.Max(0, roomPart)).Center.X;
        var drawn = Sprite.Drawn(AllBelow<SpriteRenderer>(hiddenToo).Where(IsNeeded).Select(static shown => shown.Sprite).OfType<Sprite>(), Alive);
        return drawn.IsCompleted ? drawn : drawn.DoneWith(Alive);

        // The small pictures of all parts share their pages, so they are always needed.
        bool IsNeeded(SpriteRenderer shown) =>
            Math.Abs(shown.Transform.Position.X - middle) <= RoomPartWidth / 2 || shown is { IsActiveAndEnabled: true, Sprite.IsLarge: false };
    }

    /// <summary>Frees the memory of large pictures that are hidden: the styles that were not chosen, and what later tasks bring.</summary>
    public void FreeHiddenPictures()
    {
        var shown = AllBelow<SpriteRenderer>(inactive: false).Select(static piece => piece.Sprite);
        foreach (var picture in AllBelow<SpriteRenderer>().Select(static piece => piece.Sprite).Except(shown))
            if (picture is { IsLarge: true })
                picture.Free();
    }

    /// <summary>Shows nothing of the room until no frame has to wait for it. Call it for a view that is made on screen, behind a veil.</summary>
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
