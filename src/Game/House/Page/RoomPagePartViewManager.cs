/*
 * Shows which part of the room is in view and moves the house by one part on a tap. A tap changes
 * neither counter nor arrows: Step only asks HouseManager to move, and both follow when
 * HouseScroller raises StaticScrollTo. That event is static, so the handler is held only from
 * DoShow until a hide or the destruction.
 */
using System.Globalization;

namespace Lumora.House;

/// <summary>Two arrows and a counter, which lead through the parts of the room on show.</summary>
public sealed class RoomPagePartViewManager : Component
{
    [Stored] private RoomPagePartView _partLeft = null!, _partRight = null!;
    [Stored] private Text _partRoomCount = null!;
    [Stored] private BaseUiAnimation _fadeAnimation = null!;

    /// <summary>The number of the room's parts. The slot knows it even while the room is locked or being downloaded.</summary>
    private static int MaxPart => HouseManager.CurrentRoomView.StickPoints.Count;

    public Task DoShow()
    {
        // Dropping the handler first leaves one subscription even when DoShow runs twice in a row.
        StopListening();
        HouseScroller.StaticScrollTo += OnStaticScrollTo;
        var part = HouseManager.CurrentStickIndex;
        Count(part);
        // With 3 parts, index 0 marks the left arrow and index 2 the right one (2 + 1 = 3). A room
        // of one part marks both.
        return Task.WhenAll(_fadeAnimation.DoShow(0), _partLeft.DoShow(part == 0), _partRight.DoShow(part + 1 == MaxPart));
    }

    public Task DoHide()
    {
        StopListening();
        return Task.WhenAll(_fadeAnimation.DoHide(0), _partLeft.DoHide(), _partRight.DoHide());
    }

    public void Hide()
    {
        StopListening();
        _fadeAnimation.Hide();
        _partLeft.Hide();
        _partRight.Hide();
    }

    protected override void OnWake()
    {
        _partLeft.Click += static () => Step(-1);
        _partRight.Click += static () => Step(1);
    }

    protected override void OnDestroy() => StopListening();

    private static void Step(int way)
    {
        var part = HouseManager.CurrentStickIndex + way;
        // A marked arrow still takes taps, so a step from part 0 to -1 ends here without sound or
        // movement.
        if (part < 0 || part >= MaxPart)
            return;
        Sounds.Home.location_slide_open.PlaySound();
        HouseManager.DoMoveTo(HouseManager.CurrentRoom, part, withGirl: true).Forget();
    }

    private void StopListening() => HouseScroller.StaticScrollTo -= OnStaticScrollTo;
    private void Count(int part) => _partRoomCount.Value = string.Create(CultureInfo.InvariantCulture, $"{part + 1}/{MaxPart}");

    private void OnStaticScrollTo(HouseScroller scroller, Room room, int part, bool animated)
    {
        Count(part);
        Task.WhenAll(_partLeft.SwitchState(part == 0), _partRight.SwitchState(part + 1 == MaxPart)).Forget();
    }
}
