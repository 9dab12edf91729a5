/*
 * Keeps a list of unanswered requests in the preferences for as long as the game is minimised.
 * Watch ties Note to minimising and Forget to restoring, so a list that is found at the next start
 * was never cleared by a restore. Report logs and deletes it, and has to run before the watched
 * window is minimised or restored, since both overwrite or delete the same key.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Storage;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Server;

/// <summary>
/// Notes which requests are on their way when the game is minimised. If the game ends before it is restored, the next start logs them.
/// </summary>
public sealed class UnreceivedRequests(Preferences preferences, IWindowEvents windowEvents, Log log) : IDisposable
{
    private const string Key = "unreceived_requests";

    /// <summary>
    /// The caller's own collection, not a copy, so that Note sees what is under way at the moment
    /// of minimising.
    /// </summary>
    private IReadOnlyCollection<IRequest> _requests = [];

    public void Report(string? uid)
    {
        // Without a user id the list stays where it is, for a later call.
        if (!preferences.HasKey(Key) || string.IsNullOrEmpty(uid))
        {
            return;
        }

        log.Record($"User {uid} has unreceived messages: {preferences.GetString(Key)}");
        preferences.Delete(Key);
    }

    public void Watch(IReadOnlyCollection<IRequest> requests)
    {
        // Drops the handlers of an earlier Watch, or Note would run twice. Removing handlers that
        // were never added does nothing.
        Dispose();
        _requests = requests;
        windowEvents.Minimised += Note;
        windowEvents.Restored += Forget;
    }

    public void Dispose()
    {
        windowEvents.Minimised -= Note;
        windowEvents.Restored -= Forget;
    }

    private void Note()
    {
        if (_requests.Count == 0)
        {
            Forget();
            return;
        }

        // Requests are counted by address: two to A and one to B become the records (A, 2) and (B,
        // 1).
        UnreceivedList list = new(
            [.. _requests.GroupBy(request => request.Address).Select(group => new UnreceivedRequestRecord(group.Key, group.Count()))]);
        preferences.SetString(Key, JsonSerializer.Serialize(list, UnreceivedTypes.Default.UnreceivedList));
        preferences.Save();
    }

    private void Forget()
    {
        preferences.Delete(Key);
        preferences.Save();
    }
}

internal sealed record UnreceivedList(IReadOnlyList<UnreceivedRequestRecord> Records);

internal sealed record UnreceivedRequestRecord(string Request, int NumOfFails);

[JsonSerializable(typeof(UnreceivedList))]
internal sealed partial class UnreceivedTypes : JsonSerializerContext;
