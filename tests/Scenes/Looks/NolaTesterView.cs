/*
 * Combines the chosen items of the rows into one look on the figure. OnStart gives each row its
 * items and connects its buttons, and a change of choice ends in Apply, which rebuilds the look
 * from all rows. OpenList offers a category's items as buttons and sets the row's index directly.
 * Printing reads the same choices, but only from ticked rows.
 */
using Lumora.Heroine;

namespace Lumora.Scenes;

/// <summary>Puts a look together from one row for each category, and prints it as text.</summary>
public sealed class NolaTesterView : Component
{
    /// <summary>
    /// Entries in one column of the list before the next column begins.
    /// </summary>
    private const int ListRows = 12;

    [Stored] private SkeletonAnimation _skeletonAnimation = null!;
    [Stored] private List<EditorSkinSwitcherView> _switcherViews = [];
    [Stored] private BaseButton _getJsonButton = null!;
    /// <summary>The list of all items of one category. While it is open, the rows are hidden.</summary>
    [Stored] private SceneObject _list = null!;
    [Stored] private SceneObject _rows = null!;
    [Stored] private SceneObject _listEntry = null!;

    private readonly SkinModificationBuilder _builder = new();

    public void Apply()
    {
        // The builder is used again each time, so it is cleared to keep nothing of the former
        // look.
        _builder.Clear();
        foreach (var row in _switcherViews)
        {
            row.Skins.Current.ApplyTo(_builder);
            row.ShowCurrent();
        }
        _builder.ApplyTo(_skeletonAnimation).Forget();
    }

    public void OnGetJsonButtonClick()
    {
        var items = _switcherViews.Where(row => row.Toggle.Value).Select(row => row.Skins.Current);
        var look = new NolaSkinJson { Items = [.. items.Select(item => new NolaSkinItemJson(item.Category, item.Skin))] };
        // Kept on one line, which lets a reader of the log pick the JSON out by its first
        // character. The plain ids follow as a second entry.
        Log.Info(look.ToJson(prettyPrint: false));
        Log.Info(string.Join('\n', look.Items.Select(item => item.Id)));
    }

    protected override void OnStart()
    {
        foreach (var row in _switcherViews)
        {
            // Must come before the Apply at the end of this method, which reads the current item
            // of each row.
            row.Skins.Skins = row.Category.Storage()!.Items;
            row.DropDown.Click += () => OpenList(row.Skins);
            // Handlers run in the order they were added, so the index has moved by the time Apply
            // reads it. The same holds for the button that goes back.
            row.ButtonNext.Click += row.Skins.Next;
            row.ButtonNext.Click += Apply;
            row.ButtonPrev.Click += row.Skins.Prev;
            row.ButtonPrev.Click += Apply;
        }
        _getJsonButton.Click += OnGetJsonButtonClick;
        Apply();
    }

    private void OpenList(EditorSkinSwitcherView.SkinSelector selector)
    {
        // One parent for the entries, so that a choice removes them together.
        var entries = new SceneObject("Entries", _list);
        _rows.SetActive(false);
        foreach (var (index, item) in selector.Skins.Index())
        {
            var entry = _listEntry.Copy(entries);
            entry.Name = $"Pick {item.Name}";
            // Item 13 goes to column 1, row 1: x = 3.6 and y = -1.5.
            entry.Transform.LocalPosition = new(index / ListRows * 3.6f, index % ListRows * -1.5f, 0);
            entry.GetBelow<Text>()!.Value = item.Name;
            entry.Get<BaseButton>()!.Click += () =>
            {
                entries.Destroy();
                _rows.SetActive(true);
                selector.Index = index;
                Apply();
            };
        }
        // Done after the loop, so that the layer reaches the entries just copied.
        entries.SetLayer(Object.Layer, withChildren: true);
    }
}
