/*
 * Holds the trial pages, popups and box that ShellScene registers and ShellTable opens by type.
 * Only the board and the note have content of their own: the board fills itself with slots when
 * created and brings the top bar along whenever it is shown, and the note copies its text from the
 * parameter given on opening.
 */
namespace Lumora.Scenes;

/// <summary>A page that looks like the game's board, to show the effect of blur and curtains.</summary>
public sealed class BoardPage : Page
{
    private const int Columns = 7, Rows = 9;

    /// <summary>
    /// Null leaves a cell empty. The eleven entries repeat over rows of seven, so neighbouring rows
    /// do not look alike.
    /// </summary>
    private static readonly string?[] Things = ["star", null, "gem", "cups", null, "likes", "energy", null, "event_exp", "bucks", null];

    [Stored] private Transform _cells = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        var slot = Resources.Load<SceneObject>("Toolkit/Slot")!;
        for (var i = 0; i < Columns * Rows; i++)
        {
            var cell = slot.Copy(_cells.Object);
            // The halves are whole numbers, 3 and 4, which centres the grid: cell 0 is at (-6, -8)
            // and cell 62 at (6, 8).
            cell.Transform.LocalPosition = new((i % Columns - Columns / 2) * 2, (i / Columns - Rows / 2) * 2, 0);
            cell.Get<Image>()!.Size = new(1.9f);
            cell.Find("Icon")!.SetActive(Things[i % Things.Length] is not null);
            if (Things[i % Things.Length] is { } thing)
                cell.Find("Icon")!.Get<Image>()!.Sprite = Resources.Load<Sprite>($"Icons/{thing}");
        }
        // Comes after the loop, so that the copied cells get the page's layer as well.
        _cells.Object.SetLayer(LayerHelper.Page, withChildren: true);
    }

    // The top bar is shown again each time, because curtains hide it.
    protected override Task DoShow(View? previousView) =>
        Task.WhenAll(base.DoShow(previousView), MainTopBar.Instance!.DoShow(LayerHelper.Page, MainTopBarSettings.Default, showShop: true));
}

public sealed class GardenTrialPage : Page;

public sealed class NoteParam : ViewParam
{
    public string Text { get; init; } = "Nothing new today.";
}

public sealed class NotePopup : Popup<NoteParam>
{
    [Stored] private Text _note = null!;

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // Shows the default text of NoteParam if the opener set none.
        _note.Value = ViewParam.Text;
    }
}

public sealed class GiftPopup : Popup;

public sealed class QuestionBox : MessageBox
{
    protected override bool BlurPopup => true;
}
