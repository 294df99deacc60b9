using System.Diagnostics.CodeAnalysis;
using Lumora.Data;

namespace Lumora.Merge;

/// <summary>
/// Holds all boards by their id. The first access builds the main board from the settings as they are then, so it must not come before
/// the remote configuration has been applied.
/// </summary>
public static class GameService
{
    public const string MainContainerId = "Main";

    private static readonly Dictionary<string, GameContainer> Built = [];
    private static string _currentId = MainContainerId;

    /// <summary>Raised when a board is made the current one, even if it already was.</summary>
    public static event Action? NewCurrentContainerSet;

    /// <summary>The board settings of the running event. The event sets them before it asks for its board.</summary>
    public static BoardSettings? EventBoardSettings { get; set; }
    /// <summary>The id of the running event's board. The event sets it before the page of its board is created.</summary>
    public static string? EventBoardId { get; set; }
    /// <summary>Whether any board has been built. Reading it builds none.</summary>
    public static bool HasContainers => Built.Count > 0;
    public static GameContainer MainGameContainer => Containers[MainContainerId];
    /// <summary>The board on screen, or the one that was on screen last.</summary>
    public static GameContainer CurrentGameContainer => Containers[_currentId];

    private static Dictionary<string, GameContainer> Containers
    {
        get
        {
            if (Built.Count == 0)
                CreateGameContainer(MainContainerId, BoardSettings.Main);
            return Built;
        }
    }

    public static GameContainer? GetGameContainer(string? id) => Containers.GetValueOrDefault(id ?? "");
    public static bool IsContainerExists([NotNullWhen(true)] string? id) => GetGameContainer(id) is not null;
    public static List<GameContainer> GetAllContainers() => [.. Containers.Values];

    public static void SetCurrentGameContainer(string? id)
    {
        if (!IsContainerExists(id))
            return;
        _currentId = id;
        NewCurrentContainerSet.Raise();
        // The board is opening, and an order slot that found nothing to ask for may find something now.
        Built[id].TaskGenerationSystem.DataManager.TryCreateTasks();
    }

    /// <summary>Returns the board with that id and builds it if need be. Null for an empty id.</summary>
    /// <param name="resetManagersData">Whether to delete the board's files and start anew in a new container. The old container no longer
    /// saves.</param>
    public static GameContainer? TryCreateGameContainer(string? id, bool resetManagersData)
    {
        if (string.IsNullOrEmpty(id))
            return null;
        var present = GetGameContainer(id);
        if (present is not null && !resetManagersData)
            return present;

        var settings = id == MainContainerId ? BoardSettings.Main
            : EventBoardSettings ?? throw new InvalidOperationException($"The board {id} cannot be built: no event has given its settings");
        if (resetManagersData)
        {
            present?.Retire();
            RemoveFiles(id);
        }
        return CreateGameContainer(id, settings);
    }

    public static GameContainer TryCreateAndBindContainer(GameController controller, string? id)
    {
        var container = TryCreateGameContainer(id, false) ?? throw new ArgumentException("A board on screen needs an id", nameof(id));
        container.GameController = controller;
        return container;
    }

    /// <summary>Deletes the board's tokens, orders and rewards. The container stays, and starts from new data when it is next used.</summary>
    public static void ResetData(GameContainer container)
    {
        RemoveFiles(container.Id);
        container.MergeDataManager.RemoveFile();
        container.TaskGenerationSystem.DataManager.RemoveFile();
        container.TaskRewardsDataManager.RemoveFile();
    }

    private static GameContainer CreateGameContainer(string id, BoardSettings settings)
    {
        var container = Built[id] = new(id, settings);
        try
        {
            container.Load(settings.InitialField);
            return container;
        }
        catch
        {
            // A file that cannot be opened now may open at the next try. Until then no half-loaded board may answer.
            Built.Remove(id);
            throw;
        }
    }

    private static void RemoveFiles(string id)
    {
        string[] names = [id + MergeDataManager.FileSuffix, id + TaskGenerationSystemDataManager.FileSuffix, id + TaskRewardsDataManager.FileSuffix];
        // Without this, the main board would fall back on the old file that has no id in its name.
        foreach (var name in id == MainContainerId ? [.. names, MergeDataManager.FileSuffix] : names)
            Storage.RemoveFile(EncryptionUtilities.GetMD5Hash(name));
    }
}
