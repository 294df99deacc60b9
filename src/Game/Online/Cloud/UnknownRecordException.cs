using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>Thrown when a cloud save names a kind of record that this version of the game does not have.</summary>
internal sealed class UnknownRecordException(string message) : JsonSerializationException(message);
