namespace Lumora;

/// <summary>Stands still while another list of its group is dragged.</summary>
public class LockableVerticalListView : VerticalListView, IListViewScrollLockable
{
    public void RegisterLockGroup(string id) => ListViewBlocker.Register(id, this);
}
