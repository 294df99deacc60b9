using Lumora.Tutorials;
using Velmoran.AssetManagement;

namespace Lumora;

/// <summary>Asks the player what to do when content could not be loaded. It lies in front of input blockers and of the overlay that covers the
/// screen, because most content loads behind them.</summary>
public sealed class LoadingErrorResolveDialog : DimmingBox<LoadingErrorResolveDialog.Settings>, IAskedInLessons
{
    public enum Mode { Retry = 0, RetryAndCancel = 1 }

    public sealed class Settings : ViewParam
    {
        public Mode Mode { get; init; }
        /// <summary>The player's answer. Each question has its own, because the next question can open before the caller of this one reads it. If the
        /// dialog closes without a button, it counts as a retry.</summary>
        internal LoadingErrorResolve Resolve { get; set; } = LoadingErrorResolve.Retry;
    }

    /// <summary>Asks the player to try again, for content that the game cannot do without.</summary>
    public sealed class RetryLoadingErrorResolver : ILoadingErrorResolver
    {
        public static event Action? ResolveStarted;

        public Task<LoadingErrorResolve> GetResolve()
        {
            ResolveStarted.Raise();
            return Show(Mode.Retry);
        }
    }

    public sealed class RetryAndCancelLoadingErrorResolver : ILoadingErrorResolver
    {
        public Task<LoadingErrorResolve> GetResolve() => Show(Mode.RetryAndCancel);
    }

    /// <summary>Tries again after a pause without asking the player.</summary>
    public sealed class SilentRetryLoadingErrorResolver(float seconds = 1) : ILoadingErrorResolver
    {
        public async Task<LoadingErrorResolve> GetResolve()
        {
            await Wait.Seconds(seconds, Game.Running);
            return LoadingErrorResolve.Retry;
        }
    }

    public sealed class SkipRetryErrorResolver : ILoadingErrorResolver
    {
        public Task<LoadingErrorResolve> GetResolve() => Task.FromResult(LoadingErrorResolve.Cancel);
    }

    [Stored] private BaseButton _retryButton = null!;
    [Stored] private BaseButton _cancelButton = null!;

    public static ILoadingErrorResolver RetryAndCancelResolver { get; } = new RetryAndCancelLoadingErrorResolver();
    public static ILoadingErrorResolver RetryResolver { get; } = new RetryLoadingErrorResolver();
    public static ILoadingErrorResolver SilentRetryResolver { get; } = new SilentRetryLoadingErrorResolver();
    public static ILoadingErrorResolver SkipRetryResolver { get; } = new SkipRetryErrorResolver();

    /// <summary>Shows the dialog and returns the player's answer. Several calls ask one after another.</summary>
    public static async Task<LoadingErrorResolve> Show(Mode mode)
    {
        // If nothing can be written, the downloaded content cannot be kept, and a better connection would not help.
        if (!DataFolder.CanWrite())
            return await DataFolderCheck.AskAboutWriting(canPlayOn: mode == Mode.RetryAndCancel) ? LoadingErrorResolve.Cancel : LoadingErrorResolve.Retry;
        var question = new Settings { Mode = mode };
        // If the dialog cannot open, the player could never end the retries.
        question.Rejected += () => question.Resolve = LoadingErrorResolve.Cancel;
        LessonQuestions.MakeRoom();
        await MessageBoxAsyncManager.OpenAndWaitClose<LoadingErrorResolveDialog>(question);
        return question.Resolve;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _retryButton.Click += () => Resolve(LoadingErrorResolve.Retry);
        _cancelButton.Click += () => Resolve(LoadingErrorResolve.Cancel);
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _cancelButton.SetVisible(ViewParam.Mode == Mode.RetryAndCancel);
    }

    private void Resolve(LoadingErrorResolve resolve)
    {
        ViewParam.Resolve = resolve;
        Close();
    }
}
