/*
 * Pictures the mentor's box once for each of two persons, and lets the player close the first
 * before the second opens. The player closes it by a tap in the middle of the screen, which works
 * here because the box is opened with CloseOnClick.
 */
using Lumora.Localization;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

public sealed class MentorScreen : KnownScreen<MentorMessageBox>
{
    public override async Task Show(Tour tour)
    {
        foreach (var person in (Person[])[Person.Zudo, Person.Dera])
        {
            BaseMessageBox.Open<MentorMessageBox>(new MentorMessageBox.MessageParams { Person = person, Text = Texts.MessageBox.Tutorials.RenovationCanWait, CloseOnClick = true });
            await tour.Picture<MentorMessageBox>($"{person}");
            await tour.She.PlayUntil(static () => BaseMessageBox.Top == null);
        }
    }

    protected override Task Play(SensiblePlayer she, MentorMessageBox view) =>
        she.Do(Deeds.Button, "listen", 1, () => she.Hand.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f)), () => SensiblePlayer.Facing != view);
}
