namespace Lumora.Scenes;

// The registries know views by their class, so each window of the scene has one.
public sealed class FirstPopup : TrialPopup;
public sealed class SecondPopup : TrialPopup;
public sealed class ThirdPopup : TrialPopup;
public sealed class FirstBox : TrialBox;
public sealed class SecondBox : TrialBox;
public sealed class HomePage : TrialPage, IMainPage;
public sealed class GardenPage : TrialPage;
public sealed class KitchenPage : TrialPage;

public abstract class TrialPopup : BaseAddressablePopup
{
    protected override void PlayAnimationOpen(View? previousView) => PlayThen(this.SlideIn, CompleteAnimationOpen);
    protected override void PlayAnimationClose(View? nextView) => PlayThen(this.SlideOut, CompleteAnimationClose);
}

public abstract class TrialBox : BaseAddressableMessageBox
{
    protected override void PlayAnimationOpen(View? previousView) => PlayThen(this.SlideIn, CompleteAnimationOpen);
    protected override void PlayAnimationClose(View? nextView) => PlayThen(this.SlideOut, CompleteAnimationClose);
}

public abstract class TrialPage : BaseAddressablePage
{
    protected override void PlayAnimationOpen(View? previousView) => PlayThen(this.SlideIn, CompleteAnimationOpen);
    protected override void PlayAnimationClose(View? nextView) => PlayThen(this.SlideOut, CompleteAnimationClose);
}

/// <summary>A button that does what the back key does.</summary>
public sealed class TrialBackButton : Component, IClickable
{
    public void OnClick() => GetInParents<View>()!.BackPressed();
}

internal static class Slides
{
    private const float Seconds = 0.25f;

    public static Task SlideIn(this View view)
    {
        // Each kind of view lies a little lower, so that all titles can be read.
        var place = view switch { BasePage => 0, BasePopup => -1.4f, _ => -2.8f };
        view.Position2D = new(0, -25);
        return view.Transform.MoveYTo(place, Seconds).With(Eases.OutCubic).Ended(view.Alive);
    }

    public static Task SlideOut(this View view) => view.Transform.MoveYTo(25, Seconds).With(Eases.InCubic).Ended(view.Alive);
}
