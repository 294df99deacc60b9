using Lumora.Data;
using Lumora.Localization;

namespace Lumora;

/// <summary>Asks the player at the start when her progress cannot be read or saved, before an evening's play is lost.</summary>
public static class DataFolderCheck
{
    /// <summary>Before any record is needed. Done when the folder can be used, or when she plays without it.</summary>
    public static async Task Run()
    {
        var wasRefused = false;
        while (!DataFolder.CanRead(RecordFiles.IsOne))
        {
            wasRefused = true;
            if (!await PlaysAnyway(TextLocalization.GetTranslations("SaveNotice/CannotOpen"), TextLocalization.GetTranslations("SaveNotice/CannotRead"), TextLocalization.GetTranslations("SaveNotice/ReadAdvice")))
                continue;
            DataFolder.LeaveAlone();
            Log.Warning("[Storage] Nothing is saved in this run.");
            break;
        }
        if (wasRefused)
            BaseDataManager.ReadAnew();
        while (!DataFolder.CanWrite())
            if (await PlaysAnyway(TextLocalization.GetTranslations("DataFolder/Title"), TextLocalization.GetTranslations("DataFolder/Message"), TextLocalization.GetTranslations("SaveNotice/WriteAdvice")))
                return;
    }

    private static async Task<bool> PlaysAnyway(string title, string message, string advice)
    {
        var folder = DataFolder.Path ?? "";
        return await SaveNotice.Ask(new()
        {
            Title = title,
            Message = message,
            Details = folder,
            Advice = advice,
            Button = Texts.Common.Retry,
            OtherButton = TextLocalization.GetTranslations("DataFolder/PlayAnyway"),
        });
    }
}
