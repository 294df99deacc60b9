using Lumora.Data;
using ProtoBuf;

namespace Lumora.Shop;

/// <summary>
/// The store's own list of payments whose goods are not on the disk yet. A payment is written at once, whatever holds the game's saves back. It
/// leaves the list in the write that keeps its goods.
/// </summary>
public sealed class StoreLedger : SingletonBaseDataManager<StoreLedger, StoreLedger.LedgerData>
{
    [ProtoContract]
    public sealed class LedgerData
    {
        [ProtoMember(1)] public List<Payment> Payments = [];
    }

    [ProtoContract]
    public sealed class Payment
    {
        [ProtoMember(1)] public PurchaseDataManager.PurchaseInfo Info = new();
        [ProtoMember(2)] public PurchaseDataManager.DeferredProduct Goods = new();
    }

    /// <summary>The payments whose goods are in memory only. Until the goods are saved, the list on the disk must keep these payments.</summary>
    private readonly HashSet<Payment> _delivered = [];

    /// <summary>Records a payment on the disk. Returns null when that fails, and then nothing was bought.</summary>
    public Payment? TryAdd(Product product)
    {
        var payment = new Payment { Info = new(product), Goods = product.GetDeferredProduct() };
        try
        {
            DataFolder.Replace(new Dictionary<string, byte[]> { [RelativeFilePath] = Storage.ToFile(new LedgerData { Payments = [.. Data.Payments, payment] }) });
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, nameof(StoreLedger));
            return null;
        }
        Data.Payments.Add(payment);
        return payment;
    }

    /// <summary>Marks a payment as delivered. Its goods are handed over in the rest of this frame.</summary>
    public void Finish(Payment payment)
    {
        DataFolder.WriteTogether();
        _delivered.Add(payment);
        Save();
    }

    protected override void WriteDataStorage()
    {
        // The goods are in the same write, also when the disk lets it wait.
        Data.Payments.RemoveAll(_delivered.Remove);
        base.WriteDataStorage();
    }
}
