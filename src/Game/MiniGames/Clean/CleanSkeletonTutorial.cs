using Lumora.Tutorials;

namespace Lumora.MiniGames;

/// <summary>Darkens all but the figure, and lets a hand pull at one thing until the player takes over.</summary>
public sealed class CleanSkeletonTutorial : Component
{
    private const float HoleSize = 6;

    [Stored] private TutorialTrashView _trashView = null!;
    /// <summary>The middle of the hole, seen from here.</summary>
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

    /// <summary>The thing stays where the hand has pulled it.</summary>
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
