namespace Lumora.MiniGames;

/// <summary>Plays a cartoon with figures instead of films: they play a list of clips together, and the camera follows a target.</summary>
public sealed class IntroCartoonAnimator : Component
{
    [Stored] private SkeletonAnimation[] _skeletonAnimations = [];
    [Stored] private string[] _animationNames = [];
    [Stored] private string _initName = "";
    [Stored] private Transform _cameraTarget = null!;

    private bool _followCamera;

    public event Action? Complete;

    private FlatCamera? Camera => field != null ? field : field = CameraManager.GetFlatCamera(Object, useObjectLayer: false);

    public void Init()
    {
        foreach (var figure in _skeletonAnimations)
        {
            figure.SetAnimation(0, _initName, false);
            figure.Object.SetActive(false);
        }
    }

    public void Show() => Play().Forget();

    /// <summary>Plays a clip on all figures that have it, and hides the others. The task ends when all have finished.</summary>
    public Task Animation(string name)
    {
        foreach (var figure in _skeletonAnimations)
            figure.Object.SetActive(figure.State.ContainsAnimation(name));
        var playing = Array.FindAll(_skeletonAnimations, static figure => figure.Object.Active);
        return Task.WhenAll(playing.Select(figure => figure.SetAnimation(0, name, false).SetMix(0).Completed(Alive)));
    }

    protected override void OnLateUpdate()
    {
        if (_followCamera)
            Put(_cameraTarget.Position);
    }

    private async Task Play()
    {
        _followCamera = true;
        foreach (var name in _animationNames)
            await Animation(name);
        _followCamera = false;
        Put(default);
        Complete.Raise();
    }

    private void Put(Vector3 position)
    {
        if (Camera != null)
            Camera.Transform.Position = position;
    }
}
