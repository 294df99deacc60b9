using Lumora.Tutorials;

namespace Lumora.MiniGames;

/// <summary>The guidance of a cleaning game: it darkens all but the figure, and a hand pulls at one thing until the player begins.</summary>
public sealed class CleanSkeletonTutorial : Component
{
    private const float HoleSize = 6;

    [Stored] private TutorialTrashView _trashView = null!;
    /// <summary>The middle of the hole, relative to this object.</summary>
    [Stored] private Vector2 _tutorialTarget;

    private TutorialHoleFade? _hole;
    private bool _isStarted;

    public async Task DoStart()
    {
        if (_isStarted)
            return;
        _isStarted = true;
        ReleaseObjects();
        TutorialHighLight.SetTutorialCameraLayer();
        _hole = Recycler.Get<TutorialHoleFade>()!;
        _hole.SetupToParent(this);
        await _hole.DoShow(HoleSize, new(_tutorialTarget, 0));
        if (!_isStarted)
            return;
        TutorialHighLight.Highlight(_trashView);
        _trashView.DoStart();
    }

    /// <summary>Ends the guidance. The thing stays where the hand has pulled it.</summary>
    public void Stop()
    {
        if (!_isStarted)
            return;
        _isStarted = false;
        _trashView.Stop();
        _trashView.KeepOnScreen(static () =>
        {
            TutorialHighLight.ResetCameraLayer();
            TutorialHighLight.Unhighlight();
        });
        if (_hole != null)
            _hole.DoHide().Forget();
    }

    public void ReleaseObjects()
    {
        if (_hole == null)
            return;
        _hole.Hide();
        Recycler.Release(_hole);
        _hole = null;
    }

    protected override void OnDestroy() => ReleaseObjects();
}
