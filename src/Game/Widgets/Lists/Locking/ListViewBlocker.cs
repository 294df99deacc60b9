/*
 * On each application update, every group chooses the list that may scroll and writes the result
 * to its lists as a lock flag. This needs Init to have subscribed the update and the lists to have
 * registered under a shared id. A choice stands while its list is pressed and not destroyed.
 */
namespace Lumora;

/// <summary>Lets only one list of a group scroll at a time, for lists that lie inside each other. It is the first one that is clearly dragged, until
/// the finger is lifted.</summary>
public static class ListViewBlocker
{
    private const float Threshold = 0.5f;

    private static readonly Dictionary<string, BlockerGroup> Groups = [];

    public static void Init() => MainThreadHelper.ApplicationUpdate += OnUpdate;

    public static void Register(string groupId, IListViewScrollLockable list)
    {
        if (!Groups.TryGetValue(groupId, out var group))
            Groups[groupId] = group = new();
        // Registering a list twice leaves one entry. Destroyed lists are dropped because the
        // static dictionary would otherwise keep them.
        group.Lists.RemoveAll(known => known == list || known is EngineObject { IsDestroyed: true });
        group.Lists.Add(list);
    }

    private static void OnUpdate()
    {
        foreach (var group in Groups.Values)
            group.Update();
    }

    private sealed class BlockerGroup
    {
        public readonly List<IListViewScrollLockable> Lists = [];
        private IListViewScrollLockable? _current;

        public void Update()
        {
            if (_current is { IsPressed: true } and not EngineObject { IsDestroyed: true })
                return;
            var furthest = FindFurthest();
            if (furthest == _current)
                return;
            _current = furthest;
            // When nothing qualifies after a release, furthest is null and every list is unlocked.
            foreach (var list in Lists)
                list.IsLockedFromGroupBlocker = furthest is not null && list != furthest;
        }

        private IListViewScrollLockable? FindFurthest()
        {
            IListViewScrollLockable? furthest = null;
            // The first candidate must exceed 0.5 and later ones the best so far: of 0.4, 0.7 and
            // 0.6, the second wins. A tie keeps the earlier list.
            foreach (var list in Lists)
                if (list is { IsPressed: true } and not EngineObject { IsDestroyed: true } && list.TotalDeltaTouch > (furthest?.TotalDeltaTouch ?? Threshold))
                    furthest = list;
            return furthest;
        }
    }
}
