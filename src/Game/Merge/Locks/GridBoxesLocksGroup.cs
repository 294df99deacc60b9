namespace Lumora.Merge;

/// <summary>The locked areas of one room. The first one shows name, padlock, button and bubble for all of them.</summary>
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
