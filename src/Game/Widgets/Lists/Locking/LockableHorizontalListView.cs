namespace Lumora;

/// <summary>Stands still while another list of its group is dragged.</summary>
public class LockableHorizontalListView : HorizontalListView, IListViewScrollLockable
{
    public void RegisterLockGroup(string id) => ListViewBlocker.Register(id, this);
}
