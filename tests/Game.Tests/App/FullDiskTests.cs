/*
 * Plays the game on a disk that is full or refuses to write, and checks that progress survives and
 * the player is asked no more than needed. Two switches control this: the free space that the
 * device reports and whether writing files fails. SetRoom moves them together, and some tests set
 * them apart. Restart then shows what was really kept, since the game has to load it again.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.Online;

namespace Lumora.Tests;

public class FullDiskTests : PlayedGameTest
{
    private const string Look = "Head/Hairstyles/Bun";

    private readonly TestDevice _device = new();

    protected override GameOptions Options => base.Options with { Device = _device };

    /// <summary>
    /// Allows for the errors that a failed save logs, which would otherwise fail the test.
    /// </summary>
    [SetUp]
    public void ExpectTheComplaint() => ExpectedErrors.AddRange(["cannot be written, and all waits", "cannot be kept"]);

    [TestCase(true)]
    [TestCase(false)]
    public void WhatThePlayerBuysMeanwhileIsKeptOnceThereIsRoom(bool playsOn)
    {
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            // Receives the difference, so the player has exactly 100 bucks whatever the game gave
            // at the start.
            PlayerDataManager.Receive(100 - PlayerDataManager.Bucks, Currency.Bucks, GamePlacement.SkinPage, CurrencyBarUpdateType.Apply);
            await Wait.NextFrame(Game.Running);
            SetRoom(0);
            // Payment and purchase both happen while nothing can be written. They must be kept
            // together, or the player would lose money or get the hair for nothing.
            PlayerDataManager.Spend(40, Currency.Bucks, GamePlacement.SkinPage, CurrencyBarUpdateType.Apply);
            SkinDataManager.UseSkin(SkinCategory.Hair, Look, SourceType.SoftCurrency);
            Alert.Open.Single().Choose(Alert.Dismissed);
            await Wait.Seconds(60, Game.Running);
            SetRoom(1000);
            PlayerDataManager.Likes++;
            // With 6 seconds of play the game saves by itself. With none, the waiting data has to
            // be written on the way through the restart.
            await Wait.Seconds(playsOn ? 6 : 0, Game.Running);
        }, limit: 90);
        if (playsOn)
            Assert.That(Storage.LoadData<PlayerData>(PlayerDataManager.Instance.RelativeFilePath)!.Bucks, Is.EqualTo(60));

        Restart();
        Run.Play(Reach<MainPage>);
        Assert.That((PlayerDataManager.Bucks, SkinManager.IsSkinPurchased(SkinCategory.Hair, Look)), Is.EqualTo((60, true)));
    }

    [Test]
    public void WithLittleRoomTheGameStartsAndAsksOnce()
    {
        // Little space is reported, but writing still works, so this is a matter for one alert and
        // not for the notice about lost progress.
        _device.Free = 10;
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            await Wait.Seconds(5, Game.Running);
        });
        Alert.Open.Single().Choose(0);
        Run.Step(60);
        Assert.That(Alert.Open, Is.Empty);
    }

    [Test]
    public void APlayerWhoStartsOnAFullDiskIsToldAndKeepsTheirProgressOnceThereIsRoom()
    {
        SetRoom(0);
        Restart();
        Run.Play(async () =>
        {
            await Wait.Until(static () => BaseMessageBox.Top is SaveNotice { ViewState: ViewState.Opened }, Game.Running);
            // Goes on without saving, so the likes set below exist in memory alone until there is
            // room.
            await Player.Tap("Other");
            await Reach<MainPage>();
            PlayerDataManager.Likes = 40;
            await Wait.Seconds(1, Game.Running);
        });
        SetRoom(1000);
        Restart();
        Assert.That(PlayerDataManager.Likes, Is.EqualTo(40));
    }

    [Test]
    public void WhenNothingCanBeSavedThoughThereIsRoomThePlayerIsToldOnce() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        SetRoom(0);
        // The device reports enough space while files still can't be written, so a lack of room
        // can't explain the failure.
        _device.Free = 1000;
        PlayerDataManager.Likes++;
        await Wait.Seconds(50, Game.Running);
        PlayerDataManager.Likes++;
        await Wait.Seconds(11, Game.Running);
        // After 61 seconds and two changes there is still no box; the next change brings it.
        Assert.That(BaseMessageBox.Top?.Type.Name, Is.Null);
        PlayerDataManager.Likes++;
        await Wait.Until(static () => BaseMessageBox.Top is SaveNotice { ViewState: ViewState.Opened }, Game.Running);
        await Player.Tap("Other");
        await Wait.Seconds(70, Game.Running);
        PlayerDataManager.Likes++;
        await Wait.Seconds(2, Game.Running);
        // Once the player has chosen to go on, a further change that can't be saved must not bring
        // the notice back. The waits come to more than 130 seconds, hence the high limit.
        Assert.That(BaseMessageBox.Top?.Type.Name, Is.Null);
    }, limit: 200);

    private void SetRoom(int megabytes) => (_device.Free, Files.IsFull) = (megabytes, megabytes == 0);
}
