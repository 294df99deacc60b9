/*
 * Gives each kind of guidance a button, then taps a run of these buttons as a check. The actions
 * start their animations without awaiting them, so Play goes by short pauses, the hand's push
 * event and the state of the top message box. The mask and the hand stay as one button left them
 * until another changes them, so the order of taps in Play matters.
 */
using Lumora.Localization;
using Lumora.Story;
using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialMask;

namespace Lumora.Scenes;

/// <summary>What lessons lay over the screen: the hand in all its moves, the dark with each shape of its hole, and the mentors.</summary>
public sealed class GuidanceScene : TestScene
{
    private static readonly Vector2 Left = new(-4, 2), Right = new(4, 2);

    private SceneObject _target = null!;

    protected override void Build()
    {
        PersonManager.Init();
        Show("Trials/Board/Wall", default);
        // The guidance is drawn as in a lesson, while everything can be touched.
        TutorialHighLight.MessageBoxCamera!.ScreenCamera.CullingMask |= 1 << LayerHelper.Tutorial;

        _target = Add("Target", 4.5f, 10, static () => { });
        Add("Point", -4.5f, -6, () => TutorialHand.DoPointTo(_target.Transform.Object.Get<BaseButton>()!).Forget());
        Add("Drag", 0, -6, static () => TutorialHand.DoPointAndMove(Left, Right, 0.8f).Forget());
        Add("Away", 4.5f, -6, static () => TutorialHand.DoHide().Forget());
        // The row starts at -5.4 with steps of 3.6, so the first four shapes lie at -5.4, -1.8,
        // 1.8 and 5.4. Labels are the names of the enum, and Play looks for Square and Circle
        // among them.
        foreach (var (i, shape) in Enum.GetValues<MaskShape>().Index())
            Add(shape.ToString(), -5.4f + 3.6f * i, -7.6f, () => TutorialMask.Show(new(Left, new(1.6f, 0), withScale: true, shape), 0.15f, 1).Forget());
        Add("Move", -4.5f, -9.2f, static () => AddMask(new Vector3(Right, 0), new(4, 4), 0.15f).Forget());
        Add("Light", 0, -9.2f, static () => TutorialMask.Hide().Forget());
        Add("Hole", 4.5f, -9.2f, static () => AddHole());
        Add("Zudo", -4.5f, 10, static () => Speak(Person.Zudo, "MessageBox/Tutorials/LookYouvefound", ChatEmotion.Happy, blur: false));
        Add("Dera", 0, 10, static () => Speak(Person.Dera, "MessageBox/Tutorials/UpgradeItTo", ChatEmotion.Normal, blur: true));
    }

    public override async Task Play(Player player)
    {
        var pushes = 0;
        // Subscribed before the first tap, so that no push of the hand is missed.
        TutorialHandView.DoPush += _ => pushes++;
        // The dark is shown, moved and hidden before Circle shows it afresh, and Point takes over
        // a hand that Drag has already brought out.
        foreach (var button in (string[])["Square", "Move", "Light", "Circle", "Drag", "Point"])
        {
            await player.Tap($"Do {button}");
            await Wait.Seconds(0.6, Game.Running);
        }
        await Wait.Until(() => pushes > 0, Game.Running);
        await player.Tap("Do Away");
        await player.Tap("Do Light");
        await player.Tap("Do Zudo");
        await player.See("Zudo");
        await Wait.Until(static () => BaseMessageBox.Top is { ViewState: ViewState.Opened }, Game.Running);
        // A tap away from the box, 20 pixels from the screen's edge, is enough, because Speak sets
        // CloseOnClick.
        await player.Tap(new Vector2(Screen.Width / 2f, 20));
        await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
        // Hide serves as a probe here: Do Light has already removed the mask, so there should be
        // nothing left to animate and the task should be complete at once.
        Expect(TutorialMask.Hide().IsCompleted, "the dark is gone");
    }

    private static SceneObject Add(string label, float x, float y, Action action)
    {
        var button = AddButton(label, new(x, y, 0), action);
        button.Transform.LocalScale *= 0.8f;
        return button;
    }

    private static void Speak(Person person, string text, ChatEmotion emotion, bool blur) => BaseMessageBox.Open<MentorMessageBox>(new MentorMessageBox.MessageParams
    {
        Person = person,
        Text = TextLocalization.GetTranslations(text),
        Emotion = emotion,
        CloseOnClick = true,
        ShowBlur = blur,
    });

    private static void AddHole()
    {
        // A hole that is already in the scene is used again, so repeated taps do not pile up
        // copies.
        var hole = Scene.FindAll<TutorialHoleFade>().FirstOrDefault() ?? Show("Lessons/Hole", new(0, 0, -5)).Get<TutorialHoleFade>()!;
        hole.DoShow(1, new(Left, 0)).Forget();
        DelayedCall.Run(hole, 2, () => hole.DoHide().Forget());
    }
}
