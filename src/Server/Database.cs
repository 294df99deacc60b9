using Microsoft.Data.Sqlite;

namespace Lumora.Server;

/// <summary>
/// One SQLite file, one request at a time. Values reach a query only as its parameters $1, $2 and so on, and a change
/// is on the disk when its call returns.
/// </summary>
internal sealed class Database : IDisposable
{
    private const string Tables = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = FULL;
        CREATE TABLE IF NOT EXISTS players (
            id TEXT PRIMARY KEY, device_hash TEXT NOT NULL UNIQUE, display_name TEXT NOT NULL DEFAULT '');
        CREATE TABLE IF NOT EXISTS objects (
            player TEXT NOT NULL REFERENCES players, collection TEXT NOT NULL, key TEXT NOT NULL, value TEXT NOT NULL,
            PRIMARY KEY (player, collection, key));
        CREATE TABLE IF NOT EXISTS saves (
            player TEXT NOT NULL REFERENCES players, collection TEXT NOT NULL, id TEXT NOT NULL, version TEXT NOT NULL,
            PRIMARY KEY (player, collection));
        CREATE TABLE IF NOT EXISTS records (
            leaderboard TEXT NOT NULL, player TEXT NOT NULL REFERENCES players, score INTEGER NOT NULL, reached_at INTEGER NOT NULL,
            PRIMARY KEY (leaderboard, player));
        CREATE TABLE IF NOT EXISTS mails (
            id TEXT PRIMARY KEY, player TEXT NOT NULL REFERENCES players, code INTEGER NOT NULL, title TEXT NOT NULL,
            description TEXT NOT NULL, attachment TEXT NOT NULL, claimed INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX IF NOT EXISTS mails_by_player ON mails (player);
        """;

    private readonly SqliteConnection _connection;
    private readonly Lock _turn = new();
    private SqliteTransaction? _transaction;

    public Database(string file)
    {
        _connection = new(new SqliteConnectionStringBuilder { DataSource = file, ForeignKeys = true, Pooling = false }.ToString());
        _connection.Open();
        Change(Tables);
    }

    /// <summary>The number of rows that it met.</summary>
    public int Change(string query, params object[] values)
    {
        lock (_turn)
        {
            using var command = Command(query, values);
            return command.ExecuteNonQuery();
        }
    }

    public List<T> Read<T>(string query, Func<SqliteDataReader, T> row, params object[] values)
    {
        lock (_turn)
        {
            using var command = Command(query, values);
            using var reader = command.ExecuteReader();
            var rows = new List<T>();
            while (reader.Read())
                rows.Add(row(reader));
            return rows;
        }
    }

    /// <summary>All changes of the work or, when it fails or answers false, none.</summary>
    public bool Together(Func<bool> work)
    {
        lock (_turn)
        {
            using var transaction = _transaction = _connection.BeginTransaction();
            try
            {
                if (!work())
                    return false;
                transaction.Commit();
                return true;
            }
            finally
            {
                _transaction = null;
            }
        }
    }

    public void Dispose() => _connection.Dispose();

    private SqliteCommand Command(string query, object[] values)
    {
        var command = new SqliteCommand(query, _connection, _transaction);
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command;
    }
}
