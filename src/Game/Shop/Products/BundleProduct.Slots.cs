/*
 * Holds the records from which a bundle's contents are built, both in settings and in saved
 * purchases. CurrencySlot and Slot share ItemSlot, so GetSlots can return them in one sequence,
 * while SkinSlot stays outside it. Serializers fill the private fields after the empty
 * constructors have run, and other code uses the full constructors. The ProtoMember numbers
 * identify the fields in existing saves, so a number must keep its field.
 */
using Lumora.Heroine;
using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Shop;

// The contents of a bundle. Undelivered purchases are saved with these records.
public partial class BundleProduct
{
    /// <summary>One entry in a list of rewards: a currency or tokens.</summary>
    public abstract class ItemSlot
    {
        public abstract int Amount { get; }

        public abstract Task<Sprite?> GetSpriteAsync();
    }

    /// <summary>An amount of a currency. Settings may write it as ["Gems", 30].</summary>
    [ProtoContract]
    public sealed class CurrencySlot : ItemSlot, ICurrency
    {
        [Stored, ProtoMember(1)] private Currency _currency;
        [Stored, ProtoMember(2)] private int _amount;
        /// <summary>
        /// An entry that names no board keeps this default. PurchaseDataManager.NoteDelivered
        /// compares the id to strike off the share of one board.
        /// </summary>
        [Stored, ProtoMember(3)] private string _gameId = GameService.MainContainerId;

        public CurrencySlot() { }
        public CurrencySlot(Currency currency, int amount, string gameId = GameService.MainContainerId) => (_currency, _amount, _gameId) = (currency, amount, gameId);
        /// <summary>
        /// Takes only the currency and the amount, so the slot belongs to the main board.
        /// </summary>
        public CurrencySlot(GameResource resource) : this(resource.Currency, resource.Amount) { }

        public Currency Currency => _currency;
        public override int Amount => _amount;
        public string GameId => _gameId;

        /// <summary>
        /// The icon is already in the configuration, so the task is complete when it is returned.
        /// </summary>
        public override Task<Sprite?> GetSpriteAsync() => Task.FromResult<Sprite?>(PurchaseConfig.GetCurrencySprite(_currency));
    }

    /// <summary>Some tokens of one kind. Settings may write it as ["LootBox", 2, 1], with the level before the amount.</summary>
    [ProtoContract]
    public sealed class Slot : ItemSlot
    {
        [Stored, ProtoMember(1)] private TokenType _tokenType;
        [Stored, ProtoMember(2)] private int _level;
        [Stored, ProtoMember(3)] private int _amount;
        [Stored, ProtoMember(4)] private string? _customData;
        [Stored, ProtoMember(5)] private string _gameId = GameService.MainContainerId;

        public Slot() { }

        /// <summary>
        /// Level and amount are both ints, so swapped arguments still compile: 2, 1 means one token
        /// of level 2.
        /// </summary>
        public Slot(TokenType tokenType, int level, int amount, string? customData = null, string gameId = GameService.MainContainerId) =>
            (_tokenType, _level, _amount, _customData, _gameId) = (tokenType, level, amount, customData, gameId);

        public TokenType TokenType => _tokenType;
        public int Level => _level;
        /// <summary>
        /// ApplyWithEffects adds one reward per unit, so an amount of 3 gives three separate
        /// tokens.
        /// </summary>
        public override int Amount => _amount;
        public string? CustomData => _customData;
        public string GameId => _gameId;

        public override Task<Sprite?> GetSpriteAsync() => TokenHelper.LoadIcon(_tokenType, _level, Game.Running);
    }

    /// <summary>
    /// A look has no amount and no picture here, and is therefore not an ItemSlot.
    /// </summary>
    [ProtoContract]
    public sealed class SkinSlot
    {
        [Stored, ProtoMember(1)] private string _id = "";
        [Stored, ProtoMember(2)] private SkinCategory _category;

        public SkinSlot() { }
        public SkinSlot(SkinCategory category, string id) => (_category, _id) = (category, id);

        public string Id => _id;
        public SkinCategory Category => _category;
    }
}
