using Lumora.Data;
using Lumora.Localization;
using Velmoran.AssetManagement;

namespace Lumora;

/// <summary>Tells the player when the saved game cannot be read or written, before hours of play are lost.</summary>
public static class DataFolderCheck
{
    /// <summary>How long writing may fail before the player is told, in seconds. Another program that has a file open is usually gone by
    /// then.</summary>
    private const double LongestRefusal = 60;

    private static bool _isAsking;
    private static double _asked = double.NegativeInfinity;

    /// <summary>Checks the data folder before any record is needed. It returns when the folder can be used, or when the player chooses to play
    /// without it.</summary>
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
            BaseDataManager.ReadAnew();
        // The settings may have been in use for the first moment only.
        SoundSettings.Apply();
        await AskUntilItCanBeWritten();
    }

    /// <summary>Asks the player to make room if the disk is nearly full, and otherwise checks for refused writes. Whatever the answer, what fits is
    /// saved and the rest waits.</summary>
    public static void OnRecordWritten(bool isSpaceLow) => (isSpaceLow ? AskForSpace() : Watch()).Forget();

    /// <summary>Tells the player during play when the disk has refused to write for a minute although it has room. It tells once until something has
    /// been written again.</summary>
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

    /// <summary>Tells the player that the saves cannot be read, and returns whether they play without them.</summary>
    public static Task<bool> AskAboutReading() => Ask("SaveNotice/CannotOpen", "SaveNotice/CannotRead", "SaveNotice/ReadAdvice", canPlayOn: true);

    /// <summary>Tells the player that nothing can be written, and returns whether they play on anyway.</summary>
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
