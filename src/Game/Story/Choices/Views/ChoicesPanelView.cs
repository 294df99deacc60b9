/*
 * Lays out the option buttons, animates them in and out and passes on the player's pick. Show
 * opens a row, Change swaps the options of a row in place, and DoHide animates the row away, while
 * Hide clears it at once. Show waits for a running DoHide through _hideInProgress, so the two
 * animations do not fight over the same buttons. A tap goes from the button's Select event to
 * OnSelect, which has the option record itself and then raises ChoiceDone.
 */
namespace Lumora.Story;

/// <summary>Up to three picture buttons in a centred row.</summary>
public class ChoicesPanelView : Element
{
    private const float ShiftTime = 0.2f;

    [Stored] private List<ChoicesItemView> _items = [];
    [Stored] private float _spacing = 5.05f;

    private bool _hideInProgress;

    /// <summary>Raised when the player has taken an option, after the option's own event.</summary>
    public event Action<ChoiceStageItemViewModel>? ChoiceDone;

    public IReadOnlyList<ChoicesItemView> Items => _items;
    public bool IsShowed { get; private set; }
    public bool IsLocked { get; private set; }

    private List<ChoicesItemView> ActiveItems => _items.FindAll(static item => item.Object.ActiveSelf);

    public async Task Show(ChoiceStageItemViewModel[] items)
    {
        if (_hideInProgress)
            await Wait.Until(() => !_hideInProgress, Alive);
        foreach (var (i, button) in _items.Index())
        {
            button.Object.SetActive(i < items.Length);
            button.LocalPosition = button.LocalPosition with { X = PlaceOf(i, items.Length) };
        }
        // Zip stops at the shorter list, so options beyond the last button are left out.
        await Task.WhenAll(_items.Zip(items, Bring));
        (IsShowed, IsLocked) = (true, false);
    }

    /// <summary>Replaces the options on screen by others.</summary>
    public async Task Change(ChoiceStageItemViewModel[] items)
    {
        List<Task> changes = [];
        foreach (var (i, button) in _items.Index())
        {
            if (i < items.Length)
                changes.Add(button.Object.ActiveSelf ? button.UpdateData(items[i]) : Bring(button, items[i]));
            else if (button.Object.ActiveSelf)
                changes.Add(Dismiss(button));
            // Leaving buttons slide too. When three options become two at a spacing of 5.05, the
            // third heads for 7.575, outside the new row, while it hides.
            changes.Add(button.Transform.MoveLocalXTo(PlaceOf(i, items.Length), ShiftTime).With(Eases.OutBack).Ended(Alive));
        }
        await Task.WhenAll(changes);
        (IsShowed, IsLocked) = (true, false);
    }

    public async Task DoHide()
    {
        _hideInProgress = true;
        await Task.WhenAll(ActiveItems.Select(static button => button.DoHide()));
        (_hideInProgress, IsShowed) = (false, false);
    }

    public void Hide()
    {
        ResetCurrent();
        _items.ForEach(static button => button.Object.SetActive(false));
        (IsLocked, _hideInProgress) = (false, false);
    }

    /// <summary>Hides the options, while their buttons stay active.</summary>
    public void ResetCurrent()
    {
        _items.ForEach(static button => button.Hide());
        IsShowed = false;
    }

    public void ShowMark(int index) => _items.ElementAtOrDefault(index)?.ShowMark();

    public void LockInputAnimated()
    {
        ActiveItems.ForEach(static button => button.LockAnimated());
        IsLocked = true;
    }

    public async Task UnlockInputAnimated()
    {
        await Task.WhenAll(ActiveItems.Select(static button => button.UnlockAnimated()));
        IsLocked = false;
    }

    public virtual void OnSelect(ChoiceStageItemViewModel data)
    {
        data.SelectData();
        ChoiceDone.Raise(data);
    }

    protected override void OnWake() => _items.ForEach(button => button.Select += OnSelect);

    /// <summary>
    /// Centres the row on zero. With a spacing of 5.05, three options stand at -5.05, 0 and 5.05,
    /// and two at -2.525 and 2.525.
    /// </summary>
    private float PlaceOf(int i, int count) => (i - (count - 1) / 2f) * _spacing;

    private static Task Bring(ChoicesItemView button, ChoiceStageItemViewModel data)
    {
        button.Object.SetActive(true);
        button.SetUp(data);
        return button.DoShow();
    }

    /// <summary>
    /// Deactivates the button after its animation, because Change treats an active button as one to
    /// update in place.
    /// </summary>
    private static async Task Dismiss(ChoicesItemView button)
    {
        await button.DoHide();
        button.Object.SetActive(false);
    }
}
