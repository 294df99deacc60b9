/*
 * Passes each call on to all items, and the tasks of DoShow and DoHide complete with the slowest
 * item, or at once if the list is empty.
 */
namespace Lumora;

/// <summary>Shows or hides several parts of the menu together.</summary>
public sealed class MenuMoveContainer
{
    [Stored] private List<BaseUiAnimation> _items = [];

    public void Show() => _items.ForEach(static item => item.Show());
    public void Hide() => _items.ForEach(static item => item.Hide());
    public Task DoShow() => Task.WhenAll(_items.Select(static item => item.DoShow(0)));
    public Task DoHide() => Task.WhenAll(_items.Select(static item => item.DoHide(0)));
}
