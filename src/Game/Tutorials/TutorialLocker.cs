using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Touch;

namespace HoardQuest.Game.Tutorials;

/// <summary>Keeps the player's fingers off all that lies below the page of the tutorial, unless it is marked to stay usable.</summary>
internal sealed class TutorialLocker : Blocker
{
    private const int SortingOrder = 3000;

    [Inject] private readonly TouchHelper _touchHelper = null!;
    private int? _lockId;

    public TutorialLocker() => Order = SortingOrder;

    protected override void Created() => _lockId = _touchHelper.Lock();

    protected override void Destroyed()
    {
        if (_lockId is { } id)
        {
            _touchHelper.Unlock(id);
        }
    }
}
