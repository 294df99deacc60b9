using Lumora.Events;

namespace Lumora.Merge;

// What the kinds of tokens plug into: the buses, the mechanics and the views.
public sealed partial class GameController
{
    private readonly OrderedDictionary<Type, BaseMergeMechanic> _mechanics = [];
    private readonly Dictionary<Type, (Type Record, Func<BaseToken?> Create)> _tokenFactories = [];

    public GameEventSender<WrapperGameSender> SelectEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    /// <summary>The selected token was tapped again.</summary>
    public GameEventSender<WrapperGameSender> ClickEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    /// <summary>These two only for tokens that have a modifier.</summary>
    public GameEventSender<WrapperGameSender> DragStartEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    public GameEventSender<WrapperGameSender> DragEndEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    public GameEventSender<WrapperCellGameSender> PreDropEventSender { get; } = new(overrideDefault: false, overrideOther: true);
    public GameEventSender<WrapperCellGameSender> DropEventSender { get; } = new(overrideDefault: true, overrideOther: true);
    /// <summary>Only over cells that hold a token.</summary>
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

    /// <summary>The one of exactly this class, or none.</summary>
    public T? GetMechanics<T>() where T : BaseMergeMechanic => _mechanics.GetValueOrDefault(typeof(T)) as T;

    /// <summary>The template's key in the merge pool. An event's board may list a look of its own there, with its id behind the key.</summary>
    public string LookOf(string pooledName) => MergePool.Contains(pooledName + GameId) ? pooledName + GameId : pooledName;

    /// <summary>Tokens whose current modifier is of exactly this class are shown by that template of the merge pool.</summary>
    public void RegisterTokenFactory<TModifier, TToken>(string pooledName) where TModifier : BaseTokenModifier where TToken : BaseToken =>
        RegisterTokenFactory<TModifier, TToken, BaseTokenConfig>(pooledName);

    /// <inheritdoc cref="RegisterTokenFactory{TModifier, TToken}"/>
    /// <typeparam name="TConfig">The record without which it cannot work. A save may be older than the catalogue.</typeparam>
    public void RegisterTokenFactory<TModifier, TToken, TConfig>(string pooledName) where TModifier : BaseTokenModifier where TToken : BaseToken where TConfig : BaseTokenConfig
    {
        var key = LookOf(pooledName);
        if (!_tokenFactories.TryAdd(typeof(TModifier), (typeof(TConfig), () => MergePool.Get<TToken>(key))))
            Log.Error($"Token Factory for {typeof(TModifier).Name} is already registered! Ignoring...");
    }

    /// <summary>A view from the pool for the token's kind; a plain one when nothing is registered for that, or its record is gone.</summary>
    public BaseToken GetToken(TokenData data) =>
        data.Modifier is { } state && _tokenFactories.TryGetValue(state.GetType(), out var kind)
        && (TokenHelper.IsCover(state) || kind.Record.IsInstanceOfType(TokensConfig.GetConfig(data.Type, data.Level))) && kind.Create() is { } view ? view : MergePool.Get<Token>("Token")!;

    // The order decides who gets a gesture that several want.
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
