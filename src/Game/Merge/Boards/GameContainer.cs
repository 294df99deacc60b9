namespace Lumora.Merge;

/// <summary>One board with all that it saves and decides, whether it is on screen or not.</summary>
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

    /// <summary>"Main", or the id of an event.</summary>
    public string Id { get; }
    public bool IsMain => Id == GameService.MainContainerId;
    /// <summary>What shows it, from the moment its page has been created.</summary>
    public GameController? GameController { get; internal set; }
    public EnergyConfig EnergyConfig { get; }
    public MergeStorageConfig StorageConfig { get; }
    public MergeDataManager MergeDataManager { get; private set; } = null!;
    public MergeRewardManager MergeRewardManager { get; }
    public TaskGenerationSystem TaskGenerationSystem { get; }
    public TaskRewardsDataManager TaskRewardsDataManager { get; }
    public TaskRewardsDataManagerOld TaskRewardsDataManagerOld { get; }

    public void InitOnStartup() => TaskGenerationSystem.InitOnStartup();

    /// <summary>The chains of the targets that its orders still lack. None for a box in the layout that is just being laid out.</summary>
    public HashSet<TokenType> GetWantedTypes() =>
        _isBuilt ? [.. TaskGenerationSystem.DataManager.GetUncompletedTaskItems().Select(static target => target.TokenType)] : [];

    /// <summary>Apart from the constructor, because what loading sets off asks the service for this very board.</summary>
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
