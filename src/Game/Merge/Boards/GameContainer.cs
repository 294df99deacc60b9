namespace Lumora.Merge;

/// <summary>One board with its saved state, its orders and its rewards. It exists whether the board is on screen or not.</summary>
public sealed partial class GameContainer
{
    private bool _isBuilt;

    internal GameContainer(string id, BoardSettings settings)
    {
        Id = id;
        EnergyConfig = settings.Energy;
        StorageConfig = settings.Storage;
        MergeRewardManager = new(this);
        TaskGenerationSystem = new(id);
        TaskRewardsDataManager = new(id);
        TaskRewardsDataManagerOld = new(id);
    }

    /// <summary>"Main", or the id of the event that the board belongs to.</summary>
    public string Id { get; }
    public bool IsMain => Id == GameService.MainContainerId;
    /// <summary>The controller that shows the board, from the moment its page has been created. Null before.</summary>
    public GameController? GameController { get; internal set; }
    public EnergyConfig EnergyConfig { get; }
    public MergeStorageConfig StorageConfig { get; }
    public MergeDataManager MergeDataManager { get; private set; } = null!;
    public MergeRewardManager MergeRewardManager { get; }
    public TaskGenerationSystem TaskGenerationSystem { get; }
    public TaskRewardsDataManager TaskRewardsDataManager { get; }
    public TaskRewardsDataManagerOld TaskRewardsDataManagerOld { get; }

    public void InitOnStartup() => TaskGenerationSystem.InitOnStartup();

    /// <summary>
    /// Returns the chains of which the board's orders still lack tokens. Empty while the board is loading, when the boxes of a new layout are filled.
    /// </summary>
    public HashSet<TokenType> GetWantedTypes() =>
        _isBuilt ? [.. TaskGenerationSystem.DataManager.GetUncompletedTaskItems().Select(static target => target.TokenType)] : [];

    /// <summary>Loads the board's save. This is not done in the constructor, because loading asks the service for this very board.</summary>
    internal void Load(IInitialFieldProvider initialField)
    {
        MergeDataManager = new(Id, this, initialField);
        _isBuilt = true;
        MergeDataManager.Init();
    }

    internal void Retire()
    {
        MergeDataManager.Retire();
        TaskGenerationSystem.DataManager.Retire();
        TaskRewardsDataManager.Retire();
    }
}
