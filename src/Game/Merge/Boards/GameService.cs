using System.Diagnostics.CodeAnalysis;
using Lumora.Data;

namespace Lumora.Merge;

/// <summary>
/// All boards by their id. The first question builds the main board from the settings as they are then, so nothing
/// may ask before the remote configuration has been applied.
/// </summary>
public static class GameService
{
    public const string MainContainerId = "Main";

    private static readonly Dictionary<string, GameContainer> Built = [];
    private static string _currentId = MainContainerId;

    /// <summary>Also when that board was current already.</summary>
    public static event Action? NewCurrentContainerSet;

    /// <summary>Of the event that runs. It sets them before it asks for its board.</summary>
    public static BoardSettings? EventBoardSettings { get; set; }
    /// <summary>Of the event that runs. It sets it before the page of its board is created.</summary>
    public static string? EventBoardId { get; set; }
    /// <summary>The one question that builds no board.</summary>
    public static bool HasContainers => Built.Count > 0;
    public static GameContainer MainGameContainer => Containers[MainContainerId];
    /// <summary>The board on show, or the one that was last.</summary>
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
        // The board is opening. A slot that found nothing to ask for may find something now.
        Built[id].TaskGenerationSystem.DataManager.TryCreateTasks();
    }

    /// <summary>The board of that id, built if need be. Null for an empty id.</summary>
    /// <param name="resetManagersData">Starts it anew in a new container. The old one saves no more.</param>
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

    /// <summary>Deletes board, orders and rewards. The container stays, and finds everything new at its next look.</summary>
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
            // A file that cannot be opened now may open at the next try; half a board must not answer until then.
            Built.Remove(id);
            throw;
        }
    }

    private static void RemoveFiles(string id)
    {
        string[] names = [id + MergeDataManager.FileSuffix, id + TaskGenerationSystemDataManager.FileSuffix, id + TaskRewardsDataManager.FileSuffix];
        // The main board would fall back on the file that has no id in its name.
        foreach (var name in id == MainContainerId ? [.. names, MergeDataManager.FileSuffix] : names)
            Storage.RemoveFile(EncryptionUtilities.GetMD5Hash(name));
    }
}
