/*
 * Holds the chosen item of one category and shows it as a name and an icon. NolaTesterView fills
 * the selector with items, connects the buttons and calls ShowCurrent after a choice has changed;
 * the row itself only draws.
 */
using Lumora.Heroine;

namespace Lumora.Scenes;

/// <summary>One category's row in the <see cref="NolaTesterView"/>.</summary>
public sealed class EditorSkinSwitcherView : Component
{
    /// <summary>
    /// A position in a list of items that wraps at both ends. Skins must be filled first: with an
    /// empty list Current is out of range, and Next and Prev divide by zero.
    /// </summary>
    public sealed class SkinSelector
    {
        public IReadOnlyList<BaseSkinItemData> Skins { get; set; } = [];
        public int Index { get; set; }
        public BaseSkinItemData Current => Skins[Index];

        public void Next() => Index = (Index + 1) % Skins.Count;
        /// <summary>
        /// Adding Count - 1 instead of taking 1 away keeps the sum from going below zero: with five
        /// items, index 0 leads to 4.
        /// </summary>
        public void Prev() => Index = (Index + Skins.Count - 1) % Skins.Count;
    }

    [Stored] private SkinCategory _category;
    [Stored] private BaseButton _dropDown = null!;
    [Stored] private BaseButton _buttonPrev = null!;
    [Stored] private BaseButton _buttonNext = null!;
    [Stored] private Transform _previewIcon = null!;
    [Stored] private CheckBox _toggle = null!;

    /// <summary>
    /// The item last drawn, or null before the first time. It lets ShowCurrent leave a row alone
    /// when its choice is the same.
    /// </summary>
    private BaseSkinItemData? _shown;
    private BaseSkinIcon? _icon;

    public SkinSelector Skins { get; } = new();
    public SkinCategory Category => _category;
    /// <summary>The button with the item's name, which opens the list of all items.</summary>
    public BaseButton DropDown => _dropDown;
    public BaseButton ButtonPrev => _buttonPrev;
    public BaseButton ButtonNext => _buttonNext;
    /// <summary>Whether the row is printed.</summary>
    public CheckBox Toggle => _toggle;

    public void ShowCurrent()
    {
        if (_shown == Skins.Current)
            return;
        _shown = Skins.Current;
        _dropDown.Object.GetBelow<Text>()!.Value = _shown.Name;
        // The former icon goes back to the Recycler before the new item is asked for its own.
        Recycler.Release(_icon);
        _icon = _shown.Icon;
        // The icon takes the preview's place, layer and size: its local position and scale are
        // reset after it has got its new parent.
        _icon.Object.SetParent(_previewIcon.Object, keepWorld: false);
        _icon.Object.SetLayer(Object.Layer, withChildren: true);
        (_icon.Transform.LocalPosition, _icon.Transform.LocalScale) = (Vector3.Zero, Vector3.One);
    }
}
