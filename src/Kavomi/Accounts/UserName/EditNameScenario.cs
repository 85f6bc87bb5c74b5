using Modules.AccountVerification;
using Modules.UserScenarios.Common;
using Navigation.Args;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.UserScenarios.Implementation.EditUserName;

public sealed class EditNameContext : IExitContext
{
    /// <summary>The user's name when the flow began.</summary>
    public string OriginalName { get; set; } = "";

    public string SelectedName { get; set; } = "";

    /// <summary>What the user logs in with from now on, if he had nothing before.</summary>
    public IVerificationMethod? LoginMethod { get; set; }

    /// <summary>The login method has been added to the account.</summary>
    public bool LoginMethodUpdated { get; set; }

    public PageId OpenedFromPage { get; set; }
}

/// <summary>Changes the user's name. Who has no way to log in yet adds one first, so that the name is not lost with the device.</summary>
public sealed class EditNameScenario(Container container, LocalUserDataHolder localUser)
    : ScenarioBase<EditNameArgs, EditNameContext>(container), IEditNameScenario
{
    protected override Task<EditNameContext> SetupContext() => Task.FromResult(new EditNameContext());

    protected override ITransition SetupEntryTransition() => new EntryTransition(InitialArgs, localUser);

    protected override Task<IScenarioState[]> SetupStates()
    {
        var edit = Resolve<EditUserNameState>();
        var addLoginMethod = Resolve<AddLoginMethodState>();
        var code = Resolve<VerificationState>();
        var exit = Resolve<ExitEditUserNameState>();
        var save = Resolve<SaveAndExitTransition>();
        edit.MoveNext = new MoveNextFromEditNameStateTransition([new EmptyTransition(addLoginMethod), save], localUser);
        addLoginMethod.MoveNext = new EmptyTransition(code);
        addLoginMethod.MoveNextNoVerification = save;
        code.MoveBack = new EmptyTransition(addLoginMethod);
        code.MoveNext = save;
        return Task.FromResult<IScenarioState[]>([edit, addLoginMethod, code, exit]);
    }

    private sealed class EntryTransition(EditNameArgs args, LocalUserDataHolder localUser) : EntryTransitionBase<EditNameContext>(args)
    {
        public override ScenarioState To => ScenarioState.EditUserName;

        protected override Task UpdateContext()
        {
            Context.OriginalName = Context.SelectedName = localUser.NickName;
            return base.UpdateContext();
        }
    }
}
