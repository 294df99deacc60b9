/*
 * Shows the debug entries as pages of buttons, using one fixed set of buttons for every page. Init
 * hooks the key listener into the update loop, OnCreate loads the entries and makes the buttons,
 * and ShowPage fills them. A press looks up its entry by the current page and the button's place,
 * then runs it at once or after the menu has closed.
 */
using Lumora.Tutorials;

namespace Lumora;

/// <summary>The testers' menu, opened with F1. A Master build does not have it.</summary>
public sealed class DebugMenu : MessageBox, IAskedInLessons
{
    private const int Columns = 2, Rows = 10, PageSize = Columns * Rows;
    private static readonly Vector2 Step = new(6.8f, -1.45f);

    [Stored] private Text _title = null!;
    [Stored] private BaseButton _nextButton = null!;
    /// <summary>The first of the menu's buttons. The others are copies of it.</summary>
    [Stored] private BaseButton _firstButton = null!;

    private readonly List<BaseButton> _buttons = [];
    private DebugEntry[] _entries = [];
    private int _page;

    /// <summary>
    /// Rounds up, so that a partly filled last page counts: 45 entries give (45 + 19) / 20 = 3
    /// pages.
    /// </summary>
    private int PageCount => (_entries.Length + PageSize - 1) / PageSize;

    /// <summary>Listens for the menu's key. It is called right after the first scene has loaded.</summary>
    public static void Init()
    {
        if (!Version.IsMaster)
            MainThreadHelper.ApplicationUpdate += ListenForKey;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _entries = DebugEntries.All;
        _nextButton.Click += () => ShowPage((_page + 1) % PageCount);
        for (var i = 0; i < PageSize; i++)
        {
            // The click handler needs its own copy, because all handlers would share i and see its
            // final value.
            var place = i;
            var button = i == 0 ? _firstButton : _firstButton.Object.Copy(_firstButton.Object.Parent).Get<BaseButton>()!;
            // Fills row by row: button 3 stands in column 1 of row 1, so it is moved by 6.8 and
            // -1.45.
            button.LocalPosition = _firstButton.LocalPosition + new Vector3(Step * new Vector2(i % Columns, i / Columns), 0);
            button.Click += () => Run(_entries[_page * PageSize + place]);
            _buttons.Add(button);
        }
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        ShowPage(_page);
    }

    private static void ListenForKey()
    {
        if (!Input.WentDown(Key.F1) || !StartupManager.IsInitedOnce)
            return;
        // A hidden UI comes back first, since a menu opened now would not be drawn.
        if (!DebugVariables.ShowUI)
            DebugVariables.ShowUI = true;
        else if (Top is DebugMenu menu)
            menu.Close();
        else if (Top == null || LessonQuestions.MakeRoom())
            MessageBoxManager.Open<DebugMenu>();
    }

    private void ShowPage(int page)
    {
        _page = page;
        _title.Value = $"Debug {page + 1}/{PageCount}";
        foreach (var (place, button) in _buttons.Index())
        {
            var entry = _entries.ElementAtOrDefault(page * PageSize + place);
            button.SetVisible(entry is not null);
            button.GetBelow<Text>(true)!.Value = entry?.Label ?? "";
        }
    }

    private void Run(DebugEntry entry)
    {
        if (entry.ClosesMenu)
        {
            RunWhenClosed(entry).Forget();
            return;
        }
        entry.Run();
        // Writes the labels again, as the action may have changed a state.
        ShowPage(_page);
    }

    private async Task RunWhenClosed(DebugEntry entry)
    {
        Close();
        await Wait.Until(static () => Top == null, Game.Running);
        entry.Run();
    }
}
