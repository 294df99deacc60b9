using Lumora.Tutorials;

namespace Lumora.MiniGames;

/// <summary>The guidance of the bath: a hand rubs up and down over a glow, until the player begins.</summary>
public sealed class ShowerMiniGameTutorial : Component
{
    private const float Stroke = -3, GlowTime = 0.75f, HideTime = 0.25f;

    [Stored] private Transform _dragContainer = null!;
    [Stored] private TutorialHandView _hand = null!;
    [Stored] private Image _tutorialHighlight = null!;

    private bool _isShowed;

    public void Init()
    {
        _isShowed = false;
        _hand.Hide();
        _dragContainer.KillTweens();
        _dragContainer.LocalPosition = Vector3.Zero;
        _tutorialHighlight.KillTweens();
        _tutorialHighlight.Color = Color.White with { A = 0 };
    }

    public void DoShow()
    {
        _isShowed = true;
        ShowLoop().Forget();
        _tutorialHighlight.DOFade(1, GlowTime).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
    }

    public void DoHide()
    {
        if (!_isShowed)
            return;
        DebugState.State("Shower");
        _isShowed = false;
        _hand.DoHide().Forget();
        _dragContainer.KillTweens();
        _dragContainer.MoveLocalYTo(0, HideTime);
        _tutorialHighlight.KillTweens();
        _tutorialHighlight.DOFade(0, HideTime);
    }

    private async Task ShowLoop()
    {
        while (_isShowed)
        {
            DebugState.State("Shower Tutorial");
            _hand.Hide();
            // The hand stays pressed while it rubs.
            _hand.DoShowAndPush().Forget();
            await _dragContainer.MoveLocalYTo(Stroke, 1).After(1).With(Eases.InOutSine).Ended(Alive);
            if (_isShowed)
                await _dragContainer.MoveLocalYTo(0, 1.5f).With(Eases.OutElastic).Ended(Alive);
        }
    }
}
