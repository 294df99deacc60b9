namespace Engine;

public enum UpdateAvailability { Unknown, NotAvailable, Available, InProgress }

public enum UpdateStatus { Unknown, Pending, Downloading, Downloaded, Installing, Installed, Failed, Cancelled }

/// <summary>Updates the game through its store while the player plays on.</summary>
public interface IStoreUpdates
{
    /// <summary>Asks the store for a newer version. Null when the store could not be asked.</summary>
    Task<UpdateAvailability?> Check();
    /// <summary>Lets the store show its dialog and download the update. <see cref="Status"/> tells how far it is.</summary>
    void Start();
    UpdateStatus Status { get; }
    /// <summary>Installs the downloaded update and starts the game anew.</summary>
    void Install();
}

/// <summary>Stands in for a store where the game did not come from one. There is never an update.</summary>
public sealed class NoStore : IStoreUpdates
{
    public UpdateStatus Status { get; private set; }
    public Task<UpdateAvailability?> Check() => Task.FromResult<UpdateAvailability?>(UpdateAvailability.NotAvailable);
    public void Start() => Status = UpdateStatus.Failed;
    public void Install() { }
}
