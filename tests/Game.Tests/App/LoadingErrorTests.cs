using Velmoran.AssetManagement;

namespace Lumora.Tests;

public class LoadingErrorTests : ShellTest
{
    private static Task<LoadingErrorResolve> Ask() => LoadingErrorResolveDialog.RetryAndCancelResolver.GetResolve();

    [Test]
    public void AQuestionThatEndsWithoutAButtonIsARetryWhateverWasAnsweredBefore()
    {
        Task<LoadingErrorResolve>[] answers = [Ask(), Ask(), Ask()];
        Rest();
        Run.Play(() => Player.Tap("Close"));
        Rest(1.5);
        // This closes the second question, which is open, and drops the third, which waits.
        BaseMessageBox.CloseAll(null);
        Run.Play(async () => Assert.That(await Task.WhenAll(answers), Is.EqualTo([LoadingErrorResolve.Cancel, LoadingErrorResolve.Retry, LoadingErrorResolve.Retry])));
    }

    [Test]
    public void ADialogThatCannotBeShownIsACancel() => Run.Play(async () =>
    {
        ExpectedErrors.AddRange(["Nowhere", "Can't load"]);
        BaseMessageBox.TypePath[typeof(LoadingErrorResolveDialog)] = "Trials/Nowhere";
        Assert.That(await Ask(), Is.EqualTo(LoadingErrorResolve.Cancel));
    });
}
