namespace UIManaging.Localization;

/// <summary>What quests ask for, which the server says in English.</summary>
public sealed class QuestLocalization : LocalizationMapping;
