namespace Lumora;

/// <summary>A horizontal list that does not scroll while another list of its group is dragged.</summary>
public class LockableHorizontalListView : HorizontalListView, IListViewScrollLockable
{
    public void RegisterLockGroup(string id) => ListViewBlocker.Register(id, this);
}
