/*
 * Plays the payout of a mission's reward as one step of the main page's opening walk. Perform
 * marks the reward as collected, sends the currency to its bar and, after a short lead, starts one
 * Fly for each token, all at once. Input stays blocked until the slowest flight and the bar's
 * animation are over. Then the play button punches again and RewardCollected is raised.
 */
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>Pays a mission's reward, then lets its currency fly to the top bar and its tokens to the play button.</summary>
public sealed class MissionRewardCollectAction : IMainPageOpeningAction
{
    private const int Particles = 7;
    private const float CurrencyLead = 1.3f, ScatterTime = 0.8f, LiftTime = 0.3f, FlyTime = 0.5f;

    [Stored] private Transform _rewardsPosition = null!;

    /// <summary>Raised when all parts of a mission's reward have landed.</summary>
    public static event Action? RewardCollected;

    public bool IsActive => MissionsDataManager.UncollectedReward is not null;
    public bool RunInTutorial => true;

    public async Task Perform()
    {
        // These exits come before OnRewardCollected, so the reward stays uncollected and the
        // action is still due at the next opening.
        if (!TutorialController.IsStepCompleted(TutorialId.Decor) || MissionsDataManager.UncollectedReward is not { } reward || BasePage.GetPage<MainPage>() is not { } page)
            return;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var button = page.PlayButton;
        button.StopPunch();
        MissionsDataManager.OnRewardCollected();

        var bar = MainTopBar.Get(reward.GameResource.Currency);
        if (bar != null)
        {
            bar.ApplyWithEffects(_rewardsPosition.Position, LayerHelper.Page, Particles).Forget();
            await Wait.Seconds(CurrencyLead, Game.Running);
        }
        await Task.WhenAll(reward.Tokens.Select((token, index) => Fly(token, index, button)));
        await Wait.Until(() => bar == null || !bar.IsAnimationPlaying, Game.Running);
        button.StartPunch(MainPage.PunchDelay);
        RewardCollected.Raise();
    }

    /// <summary>Returns the path on which a token flies to the play button: the end of the curve, and then its two control points.</summary>
    private static Vector3[] FormPath(Vector3 start, Vector3 target, float distance) =>
        [target, new(start.X + 0.8f * distance, start.Y - 1.5f, target.Z), new(start.X + 0.4f * distance, start.Y, target.Z)];

    /// <summary>
    /// The square root spreads the points evenly over the disc: a draw of 0.25 gives the radius
    /// 0.5, which encloses a quarter of the area. Without it they would crowd at the centre.
    /// </summary>
    private static Vector2 InsideUnitCircle()
    {
        var (sin, cos) = MathF.SinCos(Chance.Range(0, MathF.Tau));
        return new Vector2(cos, sin) * MathF.Sqrt(Chance.Value);
    }

    /// <summary>Lets a single icon fly for the token, whatever its amount.</summary>
    private async Task Fly(MissionTokenData token, int index, ShinyButton button)
    {
        var (start, goal) = (_rewardsPosition.Position, button.Position);
        if (UIPool.Get<FlightTokenView>(FlightTokenView.Key, start) is not { } view)
            return;
        view.Init(token.TokenType, token.Level);
        var icon = view.Transform.SetLayer(LayerHelper.Page).SetLocalScaleXY(0).SetLocalRotationZ(0);
        view.PlayVFX();

        // The icon first leans and lifts away from its goal. With the button to the right, side is
        // -1, so it turns to -35 and then shifts 0.1 to the left.
        var side = goal.X >= start.X ? -1 : 1;
        var scattered = start + new Vector3(3 * InsideUnitCircle(), -0.2f * index);
        // Each further token hangs about 0.06 s longer before it lifts, so index 3 waits 0.13 to
        // 0.23 s. For index 0 the random part can be negative, hence the floor of 0.
        await new Sequence()
            .Append(icon.MoveTo(scattered, ScatterTime).With(Eases.OutBack))
            .Join(icon.DOScaleXY(1, ScatterTime).With(Eases.OutBack))
            .Join(icon.TurnTo(35 * side, ScatterTime).With(Eases.InOutSine))
            .Interval(Math.Max(0, 0.06f * index + Chance.Range(-0.05f, 0.05f)))
            .Append(icon.DOScaleXY(1.3f, LiftTime).With(Eases.InOutQuad))
            .Join(icon.MoveTo(scattered + new Vector3(0.1f * side, 0.8f, 0), LiftTime).With(Eases.InSine))
            .Join(icon.TurnTo(-10 * side, LiftTime).With(Eases.InOutQuad))
            .Append(icon.DOScaleXY(0.6f, FlyTime).With(Eases.InQuad))
            .Join(icon.MoveAlong(PathKind.Bezier, FormPath(start, goal with { Z = goal.Z - 0.3f }, goal.X - start.X), FlyTime).With(Eases.InCubic))
            .Join(icon.TurnTo(-15 * side, FlyTime).With(Eases.InSine))
            .Ended(Game.Running);

        // Only the sprite vanishes here. The view returns to the pool a second later, so that its
        // trail can fade before the view is used again.
        view.SpriteAlpha = 0;
        view.StopVFX();
        Sounds.Merge.m_obj_collect.PlaySound();
        button.Transform.Change(scale: 1.1f, duration: 0.5f);
        await Wait.Seconds(1, Game.Running);
        UIPool.Release(view);
    }
}
