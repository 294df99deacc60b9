namespace Lumora;

/// <summary>A vertical list that does not scroll while another list of its group is dragged.</summary>
public class LockableVerticalListView : VerticalListView, IListViewScrollLockable
{
    public void RegisterLockGroup(string id) => ListViewBlocker.Register(id, this);
}
