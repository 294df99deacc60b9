namespace Lumora.Merge;

/// <summary>The covers of all locked areas that one room opens. Only the first shows the room's name, padlock, button and speech bubble.</summary>
public sealed class GridBoxesLocksGroup
{
    public List<GridBoxesLock> Locks { get; } = [];

    public void Add(GridBoxesLock view)
    {
        Locks.Add(view);
        view.InfoShowRequested += OnInfoShowRequested;
    }

    public void SetupInfoView()
    {
        Locks.ForEach(static view => view.HideAllInfo());
        var (main, last) = (Locks[0], Locks[^1]);
        main.SetInfoPositionX((main.Area.X + last.Area.X + last.Area.Width) / 2 - main.Container.LocalPosition.X);
        main.ShowAllInfo();
    }

    public void Clear()
    {
        Locks.ForEach(view => view.InfoShowRequested -= OnInfoShowRequested);
        Locks.Clear();
    }

    private void OnInfoShowRequested() => Locks[0].ShowInfo();
}
