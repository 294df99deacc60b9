/*
 * Checks the particles that carry a currency across the screen: their look, path, layer and return
 * to the pool. Flights come from GetAndPlay by type name or from PlayCoins, and CurrencyFlyFx
 * lists them while they last. A flight has to stay above the views that are open, so it changes
 * layer as these come and go. CameraRenderRequest must end up empty, or cameras would go on being
 * asked to draw for flights that have left.
 */
using Lumora.Scenes;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class FlightTests : CountersTest
{
    /// <summary>
    /// The last number is how often ParticleMovedOn is raised. Rating stars and followers tell of
    /// each of their 3 particles, the other types once per flight.
    /// </summary>
    [TestCase("FlightBucks", true, 1)]
    [TestCase("FlightGems", true, 1)]
    [TestCase("FlightStars", true, 1)]
    [TestCase("FlightEnergy", true, 1)]
    [TestCase("FlightLikes", true, 1)]
    [TestCase("FlightGems", false, 1)]
    [TestCase("FlightExp", false, 1)]
    [TestCase("FlightImage", false, 1)]
    [TestCase("FlightRatingStars", false, 3)]
    [TestCase("FlightFollowers", false, 3)]
    public void EachFlightShowsItsPictureToTheEndAndTellsOfItsArrival(string type, bool isUniversal, int arrivals)
    {
        var told = 0;
        var flight = CurrencyFlyFx.GetAndPlay(type, new(0, 0, -2), new(4, 5, -1), 9, 3, 0.8f, 0.5f, true, true, isUniversal)!;
        flight.ParticleMovedOn += () => told++;
        Rest(1.55);
        Assert.That(flight.Particles.Select(p => p.ParticleSystems[0].Count), Is.All.EqualTo(1));
        Rest(0.3);
        Assert.That(told, Is.EqualTo(arrivals));
        // The particles end at a depth of -1.8, not at the -1 of the target.
        Assert.That(flight.Particles.Select(p => Vector3.Distance(p.Transform.Position, new(4, 5, -1.8f))), Is.All.LessThan(1e-3));
    }

    [TestCase(-1, 0)]
    [TestCase(1, 1)]
    [TestCase(0, -1)]
    [TestCase(0, 2, Description = "on a part of the board that has been scrolled away")]
    public void WhatIsReceivedAtTheEdgeRestsWithinTheWindow(int x, int y)
    {
        const float radius = 0.65f;
        // The window is 16 units wide, so half of it is 8, less the radius of a particle. If it is
        // twice as wide as high, the corner is (7.35, 3.35), and a start with y = 2 lies at 6.7,
        // well outside.
        var corner = new Vector2(8, 8f * Screen.Height / Screen.Width) - new Vector2(radius);
        var start = corner * new Vector2(x, y);
        var flight = CurrencyFlyFx.PlayCoins(new(start, 0), default, LayerHelper.Page, 10, 0.8f, 0.5f)!;
        Rest(0.8);
        Assert.That(flight.Particles.Select(p => p.Transform.Position.AsVector2()), Has.All.Matches<Vector2>(place =>
            Vector2.Clamp(place, -corner, corner) == place && Vector2.Distance(place, Vector2.Clamp(start, -corner, corner)) < 6));
    }

    [TestCase(true)]
    [TestCase(false)]
    public void AnUnknownFlightIsOneWarning(bool isUniversal)
    {
        Assert.That(CurrencyFlyFx.GetAndPlay("FlightTea", default, default, 9, 5, 0.8f, 0.5f, true, true, isUniversal), Is.Null);
        // No effect may remain taken from the pool for a flight that was never made.
        Assert.That((Warnings.Count(), FxManager.UsedEffects.Count), Is.EqualTo((1, 0)));
    }

    [Test]
    public void ClearingLeavesParticlesThatFlyForAnotherFlight()
    {
        var old = CurrencyFlyFx.GetAndPlay("FlightGems", default, new(3), 11, 3, 0, 0.5f, false, true, false)!;
        var returned = old.Particles[0];
        Rest(3.1);
        // By now the first flight has given its particle back, and the new one gets the same
        // object, while the old flight still refers to it.
        var next = CurrencyFlyFx.PlayCoins(default, new(3), 9, 1, 0.8f, 0.5f)!;
        Assert.That(next.Particles[0], Is.SameAs(returned));

        // Neither the change of layer nor the stop may reach a particle that now belongs to
        // another flight.
        old.SetLayer(13);
        CurrencyFlyFx.StopFx(old);
        Assert.That(FxManager.UsedEffects, Is.EqualTo([returned]));
        Assert.That(returned.Object.Layer, Is.EqualTo(9));
        Assert.That(CameraManager.CameraRenderRequest.Values, Is.All.Empty);
    }

    [Test]
    public void AFlightDropsWhenTheLastViewOfItsKindHasClosed()
    {
        Open<GiftPopup>();
        Open<NotePopup>(new NoteParam());
        Open<QuestionBox>();
        // A second box of the same kind, so the first close leaves the box layer in use, and the
        // flight must stay on 13.
        BaseMessageBox.Open<QuestionBox>();
        var flight = CurrencyFlyFx.PlayCoins(default, new(3), LayerHelper.MessageBox, 2, 9, 1)!;
        List<int> layers = [];
        foreach (var close in (Action[])[Close<QuestionBox>, Close<QuestionBox>, Close<NotePopup>, Close<GiftPopup>])
        {
            close();
            // Reads the last particle system of the second particle, so a change that reached just
            // the first ones would be noticed.
            layers.Add(flight.Particles[1].ParticleSystems[^1].Object.Layer);
        }
        // After both boxes it drops to 11, stays there while the gift popup is still open under
        // the note, and falls to 9 with the last popup.
        Assert.That(layers, Is.EqualTo([13, 11, 11, 9]));
        Assert.That(CameraManager.CameraRenderRequest.Values, Is.All.Empty);
    }

    [Test]
    public void AFlightRisesAboveALessonAndComesBackToWhatIsLeft()
    {
        Open<GiftPopup>();
        var flight = CurrencyFlyFx.PlayCoins(default, new(3), LayerHelper.Popup, 2, 9, 1)!;
        var onPage = CurrencyFlyFx.PlayCoins(default, new(3), LayerHelper.Page, 2, 9, 1)!;
        var lesson = TrialLessons.Begin(TutorialId.Chat);
        // Ends the flight that began on the page, which then has layer -1, and spares the one from
        // the popup.
        CurrencyFlyFx.ClearLayer(LayerHelper.Page);
        Close<GiftPopup>();
        Assert.That((flight.CurrentLayer, onPage.CurrentLayer), Is.EqualTo((17, -1)));

        lesson.End();
        // The popup it started on closed during the lesson, so it comes down to the page and not
        // back to 11.
        Assert.That((Flight, flight.CurrentLayer), Is.EqualTo((flight, 9)));
    }
}
