using Trying;
using Velmoran.AssetManagement;

namespace Velmoran.Tests;

/// <summary>A game with remote content, of which nothing has been downloaded yet.</summary>
public abstract class ContentTests
{
    protected TrialContent Content { get; private set; } = null!;
    protected TestDevice Device { get; private set; } = null!;
    protected TestGame Game { get; private set; } = null!;
    protected NotedSource Source { get; private set; } = null!;

    protected static AssetDownloadManager Manager => Assets.DownloadManager;

    [SetUp]
    public void Begin()
    {
        Content = new();
        Device = new();
        // Downloads leave 50 MB of the disk free.
        Content.Write("Resources/AssetManagement/AssetManagementConfig.json", """{ "_lowStorageSpaceThreshold": 50, "_tieredAssetAddresses": ["Trials/Shared/Notice"] }""");
        Start();
    }

    [TearDown]
    public void End()
    {
        Game.Dispose();
        Content.Dispose();
    }

    protected void Restart()
    {
        Game.Dispose();
        Start();
    }

    private void Start()
    {
        Game = new(Content.Options(Device));
        Source = NotedSource.Install();
        Game.Play(() => Assets.InitializeAsync(true));
    }

    protected T Result<T>(Task<T> task)
    {
        Game.Play(() => task);
        return task.Result;
    }

    /// <summary>Steps frames until the task has failed, and returns its error.</summary>
    protected Exception Failure(Task task)
    {
        for (var frame = 0; !task.IsCompleted; frame++)
        {
            Assert.That(frame, Is.LessThan(2000));
            Game.Step();
        }
        return task.IsCanceled ? new OperationCanceledException() : task.Exception!.InnerException!;
    }

    /// <summary>Gives the answers in turn and counts the questions.</summary>
    protected sealed class Answers(params LoadingErrorResolve[] answers) : ILoadingErrorResolver, ILowStorageSpaceResolver
    {
        public int Asked { get; private set; }
        public Task<LoadingErrorResolve> GetResolve() => Task.FromResult(answers[Math.Min(Asked++, answers.Length - 1)]);
    }
}
