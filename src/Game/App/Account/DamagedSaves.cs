using System.Globalization;
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora;

/// <summary>Tells the player once which parts of their game were damaged, and how old the copies are that took their place.</summary>
public static class DamagedSaves
{
    private static readonly List<(Type Record, DateTime? Date)> Untold = [];
    private static bool _tellsAtOnce;

    /// <summary>The date of the oldest copy that replaced a damaged record in this run. It is null if no record was damaged, and the earliest
    /// possible date if a damaged record had no copy. A save in the cloud may be newer.</summary>
    public static DateTime? OldestState { get; private set; }

    /// <summary>Listens for damaged records. It runs before the first scene, ahead of all that reads a record.</summary>
    public static void Init() => Storage.Damaged += OnDamaged;

    /// <summary>Clears <see cref="OldestState"/>, when the player has chosen between two saves or the cloud has no newer one.</summary>
    public static void Settle() => OldestState = null;

    /// <summary>Shows the notices about damaged records, and returns when the player has read them. Damage that is found later is told at
    /// once.</summary>
    public static async Task Tell()
    {
        _tellsAtOnce = true;
        foreach (var found in Untold.GroupBy(static damage => damage.Date is null).OrderBy(static found => found.Key).ToArray())
        {
            Untold.RemoveAll(damage => damage.Date is null == found.Key);
            var parts = found.Select(static damage => TitleOf(damage.Record)).Distinct().OrderBy(static part => part == TextLocalization.GetTranslations("SaveNotice/Other"));
            await SaveNotice.Ask(new()
            {
                Title = found.Key ? TextLocalization.GetTranslations("SaveNotice/Lost") : TextLocalization.GetTranslations("SaveNotice/Mended"),
                Message = found.Key ? TextLocalization.GetTranslations("SaveNotice/StartsAnew") : TextLocalization.GetTranslations("SaveNotice/CameBack", found.Min(static damage => damage.Date)!.Value.ToString("g", CultureInfo.CurrentCulture)),
                Details = string.Join(" · ", parts),
                Advice = TextLocalization.GetTranslations("SaveNotice/RestKept"),
                Mood = found.Key ? SaveNotice.Mood.Torn : SaveNotice.Mood.Mended,
            });
        }
    }

    private static void OnDamaged(Type record, DateTime? date)
    {
        // The player has been told already that what cannot be read is missing.
        if (DataFolder.IsLeftAlone)
            return;
        Untold.Add((record, date));
        var state = date ?? DateTime.MinValue;
        OldestState = state > OldestState ? OldestState : state;
        if (_tellsAtOnce && Untold.Count == 1)
            TellSoon().Forget();
    }

    // Waits a frame, because several damaged files are often found together and their records are still being loaded.
    private static async Task TellSoon()
    {
        await Wait.NextFrame(Game.Running);
        await Tell();
    }

    private static string TitleOf(Type record) => record.Name switch
    {
        nameof(PlayerData) => TextLocalization.GetTranslations("SaveNotice/Player"),
        nameof(MergeData) => TextLocalization.GetTranslations("SaveNotice/Board"),
        nameof(TaskGenerationSystemDataManager.TaskGenerationSystemData) => TextLocalization.GetTranslations("SaveNotice/Orders"),
        nameof(HouseData) or nameof(RoomData) => TextLocalization.GetTranslations("SaveNotice/House"),
        nameof(NarrativeData) => TextLocalization.GetTranslations("SaveNotice/Stories"),
        nameof(SkinSaveData) or nameof(SkinCategoryData) => TextLocalization.GetTranslations("SaveNotice/Looks"),
        nameof(PurchaseDataManager.PurchaseData) or nameof(StoreLedger.LedgerData) => TextLocalization.GetTranslations("SaveNotice/Purchases"),
        _ => TextLocalization.GetTranslations("SaveNotice/Other"),
    };
}
