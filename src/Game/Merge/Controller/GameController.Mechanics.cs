using Lumora.Events;

namespace Lumora.Merge;

// What the kinds of tokens connect to: the buses, the mechanics and the views.
public sealed partial class GameController
{
    private readonly OrderedDictionary<Type, BaseMergeMechanic> _mechanics = [];
    private readonly Dictionary<Type, (Type Record, Func<BaseToken?> Create)> _tokenFactories = [];

    public GameEventSender<WrapperGameSender> SelectEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    /// <summary>Sent when the player taps the token that is already selected.</summary>
    public GameEventSender<WrapperGameSender> ClickEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    /// <summary>Sent when the player begins to drag a token with a saved state of its own, such as a booster.</summary>
    public GameEventSender<WrapperGameSender> DragStartEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    public GameEventSender<WrapperGameSender> DragEndEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    public GameEventSender<WrapperCellGameSender> PreDropEventSender { get; } = new(overrideDefault: false, overrideOther: true);
    public GameEventSender<WrapperCellGameSender> DropEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    /// <summary>Raised when a dragged token comes over a cell that holds another one.</summary>
    public GameEventSender<WrapperCellGameSender> HoverEnterEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    public GameEventSender<WrapperWrapperGameSender> PreMergedEventSender { get; } = new(overrideDefault: false, overrideOther: false);
    public GameEventSender<WrapperWrapperGameSender> MergedEventSender { get; } = new(overrideDefault: false, overrideOther: false);

    public void RegisterMechanic<T>() where T : BaseMergeMechanic, new()
    {
        if (_mechanics.ContainsKey(typeof(T)))
        {
            Log.Error($"Mechanics {typeof(T).Name} already registered! Ignoring...");
            return;
        }
        var mechanic = new T();
        mechanic.Init(GameContainer);
        _mechanics.Add(typeof(T), mechanic);
    }

    /// <summary>Returns the board's set of rules of exactly this class, or null when the board does not have it.</summary>
    public T? GetMechanics<T>() where T : BaseMergeMechanic => _mechanics.GetValueOrDefault(typeof(T)) as T;

    /// <summary>
    /// Returns the key under which the merge pool has a template for this board. An event's board may have a variant of its own, whose key ends with
    /// the board's id.
    /// </summary>
    public string LookOf(string pooledName) => MergePool.Contains(pooledName + GameId) ? pooledName + GameId : pooledName;

    /// <summary>Registers the template of the merge pool that shows tokens whose current modifier is of exactly this class.</summary>
    public void RegisterTokenFactory<TModifier, TToken>(string pooledName) where TModifier : BaseTokenModifier where TToken : BaseToken =>
        RegisterTokenFactory<TModifier, TToken, BaseTokenConfig>(pooledName);

    /// <inheritdoc cref="RegisterTokenFactory{TModifier, TToken}"/>
    /// <typeparam name="TConfig">The class of record that the view needs. Without one, as when a save is older than the catalogue, a plain view is
    /// used.</typeparam>
    public void RegisterTokenFactory<TModifier, TToken, TConfig>(string pooledName) where TModifier : BaseTokenModifier where TToken : BaseToken where TConfig : BaseTokenConfig
    {
        var key = LookOf(pooledName);
        if (!_tokenFactories.TryAdd(typeof(TModifier), (typeof(TConfig), () => MergePool.Get<TToken>(key))))
            Log.Error($"Token Factory for {typeof(TModifier).Name} is already registered! Ignoring...");
    }

    /// <summary>Takes a view for the token's kind from the pool. It is a plain one if none is registered, or if the token's record is gone.</summary>
    public BaseToken GetToken(TokenData data) =>
        data.Modifier is { } state && _tokenFactories.TryGetValue(state.GetType(), out var kind)
        && (TokenHelper.IsCover(state) || kind.Record.IsInstanceOfType(TokensConfig.GetConfig(data.Type, data.Level))) && kind.Create() is { } view ? view : MergePool.Get<Token>("Token")!;

    // The order decides which mechanic gets a gesture that several of them want.
    private void RegisterMechanics()
    {
        RegisterMechanic<BubbleMechanics>();
        RegisterMechanic<GridBoxesLockMechanics>();
        RegisterMechanic<ParentMechanics>();
        RegisterMechanic<AutoParentMechanics>();
        RegisterMechanic<EaterMechanics>();
        RegisterMechanic<BoosterMechanics>();
        RegisterMechanic<CleanerMechanics>();
        RegisterMechanic<ObstacleMechanics>();
        RegisterMechanic<ConsumableMechanics>();
        RegisterMechanic<LootBoxMechanics>();
        RegisterMechanic<BoxedTokensMechanics>();
        RegisterMechanic<DropOnMergeMechanics>();
        RegisterMechanic<TasksMechanics>();
        RegisterMechanic<OverMergeLockMechanics>();
        RegisterMechanic<FireworkMechanics>();
        RegisterMechanic<PowerupMechanics>();
        RegisterMechanic<PiecesMechanics>();
        RegisterMechanic<TokenRecyclerMechanics>();
        RegisterMechanic<PickTokenBoxMechanics>();
        RegisterMechanic<StorageMechanics>();
        foreach (var known in LiveEvent.All)
            known.RegisterMechanics(this);
    }

    private void ForEachMechanic(Action<BaseMergeMechanic> call)
    {
        foreach (var mechanic in _mechanics.Values)
            call.Raise(mechanic);
    }
}
