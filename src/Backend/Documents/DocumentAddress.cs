using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Storage;

namespace HoardQuest.Backend.Documents;

/// <summary>What a client wants to see: one document, or those of a collection.</summary>
/// <param name="Text">The address as the client wrote it, by which it recognises what it gets.</param>
/// <param name="Path">The path of the document or collection.</param>
/// <param name="Query">How a collection is read; null for a single document.</param>
internal sealed record DocumentAddress(string Text, string Path, DocumentQuery? Query)
{
    private const int MostDocuments = 1000;

    // Addresses stay in memory: those that were read last, and all that clients listen to.
    private const int LongestText = 500;

    public static DocumentAddress Of(HttpContext context)
    {
        string path = (string?)context.Request.RouteValues["path"] ?? "";
        string text = path + context.Request.QueryString;
        string[] parts = path.Split('/');
        if (parts.Contains("") || text.Length > LongestText)
        {
            throw new BadCallException($"A document address has no empty parts, and {LongestText} letters at most.");
        }
        // Collections and documents take turns in a path, so their number tells which of the two it ends with.
        bool isDocument = parts.Length % 2 == 0;
        return new DocumentAddress(text, path, isDocument ? null : QueryOf(path, context.Request.Query));
    }

    private static DocumentQuery QueryOf(string path, IQueryCollection wishes)
    {
        string? orderBy = wishes["orderBy"];
        if (orderBy?.All(char.IsAsciiLetterOrDigit) == false)
        {
            throw new BadCallException("orderBy must name a member of the documents.");
        }

        int limit = new DocumentQuery(path).Limit;
        if (wishes.ContainsKey("limit") && (!int.TryParse(wishes["limit"], out limit) || limit is < 1 or > MostDocuments))
        {
            throw new BadCallException($"limit must be 1 to {MostDocuments}.");
        }

        return new DocumentQuery(path, orderBy, wishes["descending"] == "true", limit);
    }
}
