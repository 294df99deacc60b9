using Lumora.Localization;

namespace Lumora;

/// <summary>Tells the player at the start when nothing can be saved, before an evening's play is lost.</summary>
public static class DataFolderCheck
{
    public static void Run() => Ask().Forget();

    private static async Task Ask()
    {
        const int Retry = 0;
        while (!DataFolder.CanWrite())
        {
            var message = $"{TextLocalization.GetTranslations("DataFolder/Message")}\n{DataFolder.Path}";
            var answer = await Alert.Show(TextLocalization.GetTranslations("DataFolder/Title"), message,
                new(Texts.Common.Retry, AlertStyle.Positive), new(TextLocalization.GetTranslations("DataFolder/PlayAnyway"), AlertStyle.Negative));
            if (answer != Retry)
                return;
        }
    }
}
