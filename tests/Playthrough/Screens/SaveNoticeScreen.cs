using Lumora.Data;
using Lumora.Events;
using Lumora.Online;

namespace Lumora.Playthrough;

/// <summary>The notice of trouble with saved files. The player reads it and goes on.</summary>
public sealed class SaveNoticeScreen : KnownScreen<SaveNotice>
{
    public override async Task Show(Tour tour)
    {
        (string, Func<Task>)[] states =
        [
            ("closed", DataFolderCheck.AskAboutReading),
            ("full", static () => DataFolderCheck.AskAboutWriting()),
            ("newer", CloudDataManager.TellOfNewerVersion),
            ("broken", static () => LoadingPage.Tell(new InvalidOperationException { Source = nameof(CalendarManager) })),
        ];
        foreach (var (state, ask) in states)
            await Take(state, ask);
        // A copy of the wallet that has lost everything: the game finds it as it would find the wallet's own file.
        await Take("lost", static () =>
        {
            DataFolder.Write("copy", []);
            Storage.LoadData<PlayerData>("copy");
            return Task.CompletedTask;
        });

        async Task Take(string state, Func<Task> show)
        {
            show().Forget();
            await tour.Picture<SaveNotice>(state);
            await new Player().Tap("Answer");
            await SensiblePlayer.Await("The notice stays", static () => SensiblePlayer.Facing is not SaveNotice);
        }
    }

    protected override Task Play(SensiblePlayer she, SaveNotice view) => she.Follow(view.Button);
}
