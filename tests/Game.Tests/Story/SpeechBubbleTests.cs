/*
 * Shows one speech bubble with faulty data for its figure, an emotion of 9 and then emptied
 * skeleton data, and checks that it still opens and shows the person.
 */
using Lumora.Story;

namespace Lumora.Tests;

public class SpeechBubbleTests : GameTest
{
    [Test]
    public void ABubbleShowsWhateverIsWrongWithItsFigure() => Run.Play(async () =>
    {
        var view = Resources.Load<SceneObject>("Toolkit/PersonMessageWithName")!.Copy().Get<PersonMessageViewWithNameLabel>()!;
        var avatar = view.GetBelow<PersonAvatar>()!;
        var tint = avatar.AllBelow<Image>().Single(static image => image.Name == "Tint");
        // Read before the first show, because the tint takes its colour from the person's config
        // but keeps this alpha.
        var alpha = tint.Color.A;

        view.Hide();
        await view.DoShow(Person.Kris, (ChatEmotion)9, "No.");
        Assert.That((Run.Errors.Count(), view.Transform.LocalScale.X, avatar.Figure != null), Is.EqualTo((1, 1, true)));
        Assert.That(tint.Color, Is.EqualTo(Person.Kris.Config()!.ChatMessageColor with { A = alpha }));

        // With no skeleton to load, Figure is null and an active image carries the person's avatar
        // sprite instead.
        Json.Overwrite(Person.Dera.Config()!, """{ "_skeletonData": "" }""");
        await view.DoShow(Person.Dera, ChatEmotion.Happy, "It leaks.");
        Assert.That(avatar.Figure, Is.Null);
        Assert.That(avatar.AllBelow<Image>(inactive: false).Select(static image => image.Sprite), Has.Member(Person.Dera.Avatar()));
    });
}
