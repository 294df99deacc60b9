using Lumora.Data;
using Lumora.Localization;
using Velmoran.AssetManagement;

namespace Lumora;

/// <summary>Asks the player at the start when her progress cannot be read or saved, before an evening's play is lost.</summary>
public static class DataFolderCheck
{
    /// <summary>Seconds. Another program that has a file open is gone by then.</summary>
    private const double LongestRefusal = 60;

    private static bool _isAsking;
    private static double _asked = double.NegativeInfinity;

    /// <summary>Before any record is needed. Done when the folder can be used, or when she plays without it.</summary>
    public static async Task Run()
    {
        var wasRefused = false;
        while (!DataFolder.CanRead(RecordFiles.IsOne))
        {
            wasRefused = true;
            if (!await AskAboutReading())
                continue;
            DataFolder.LeaveAlone();
            Log.Warning("[Storage] Nothing is saved in this run.");
            break;
        }
        if (wasRefused)
        {
            BaseDataManager.ReadAnew();
            SoundSettings.Apply();
        }
        await AskUntilItCanBeWritten();
    }

    /// <summary>Whatever she answers: what fits is saved, and the rest waits.</summary>
    public static void OnRecordWritten(bool isSpaceLow) => (isSpaceLow ? AskForSpace() : Watch()).Forget();

    /// <summary>During play: for lack of rights or of a share in the disk, which has room. She hears of it once, until it has taken something again.</summary>
    public static async Task Watch()
    {
        if (_isAsking || DataFolder.RefusedFor < LongestRefusal || Clock.RealTime - DataFolder.RefusedFor <= _asked)
            return;
        _isAsking = true;
        await AskUntilItCanBeWritten();
        _isAsking = false;
    }

    private static async Task AskForSpace()
    {
        var resolve = await new NativeLowStorageSpaceResolver { AsksOnce = true }.GetResolve().WaitAsync(Game.Running);
        if (resolve == LoadingErrorResolve.Retry)
            DataFolder.TryAgain();
    }

    private static async Task AskUntilItCanBeWritten()
    {
        while (!DataFolder.CanWrite())
            if (await AskAboutWriting())
            {
                _asked = Clock.RealTime;
                return;
            }
    }

    /// <summary>True when she plays anyway.</summary>
    public static Task<bool> AskAboutReading() => Ask("SaveNotice/CannotOpen", "SaveNotice/CannotRead", "SaveNotice/ReadAdvice", canPlayOn: true);

    /// <summary>True when she plays anyway.</summary>
    public static Task<bool> AskAboutWriting(bool canPlayOn = true) => Ask("DataFolder/Title", "DataFolder/Message", "SaveNotice/WriteAdvice", canPlayOn);

    private static Task<bool> Ask(string title, string message, string advice, bool canPlayOn) => SaveNotice.Ask(new()
    {
        Title = TextLocalization.GetTranslations(title),
        Message = TextLocalization.GetTranslations(message),
        Details = DataFolder.Path ?? "",
        Advice = TextLocalization.GetTranslations(advice),
        Button = Texts.Common.Retry,
        OtherButton = canPlayOn ? TextLocalization.GetTranslations("DataFolder/PlayAnyway") : null,
    });
}
