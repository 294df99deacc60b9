/*
 * Opens the message box for a finished house and pictures it; the player leaves it by the back
 * key.
 */
using Lumora.House;

namespace Lumora.Playthrough;

public sealed class FinishedHouseScreen : KnownScreen<FinishedHouseMessageBox>
{
    public override async Task Show(Tour tour)
    {
        BaseMessageBox.Open<FinishedHouseMessageBox>();
        await tour.Picture<FinishedHouseMessageBox>();
    }
}
