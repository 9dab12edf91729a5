using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server.Sprites;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>The face of somebody who has duelled, which may still have to be fetched.</summary>
internal sealed class DuelFace : Picture
{
    private readonly string _avatar;
    [Inject] private readonly ISpriteLoader _spriteLoader = null!;

    public DuelFace(Duellist duellist)
        : base(GuestProfileSettings.Unknown) => (_avatar, IsRound) = (duellist.Avatar, true);

    protected override void Created()
    {
        base.Created();
        _spriteLoader.LoadSpriteInto(this, _avatar).Forget();
    }
}
